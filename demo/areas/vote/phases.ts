import { timeText } from '../../core'

const DAY_MS = 86_400_000

/** Days from now: start and end of the applications, then of the voting. */
export const PHASES = {
  before: [2, 9, 10, 20],
  signing: [-3, 9, 10, 20],
  both: [-10, 12, -5, 20],
  between: [-10, -1, 2, 20],
  voting: [-10, -2, -1, 20],
  ended: [-40, -30, -29, -3],
}

export function timesOf(phase: keyof typeof PHASES) {
  const hour = new Date().setMinutes(0, 0, 0)
  const [signStartTime, signEndTime, voteStartTime, voteEndTime] = PHASES[phase].map((days) =>
    timeText(hour + days * DAY_MS),
  )
  return { signStartTime, signEndTime, voteStartTime, voteEndTime }
}
