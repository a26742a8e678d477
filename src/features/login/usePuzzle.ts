import { ref, shallowRef } from 'vue'
import { checkDragCaptcha, getDragCaptcha, type Puzzle, type Track } from '@/api/captcha/common'
import { toast } from '@/platform/ui'
import { isOk, reportFailure } from '@/utils/request'

interface Finger {
  pageX: number
  pageY: number
}

/**
 * A picture with a gap, and the piece that the finger drags into it. The backend alone judges the recorded
 * movement. `room` measures how far the piece can go; `solved` gets the answer to a good one.
 */
export function usePuzzle(room: () => number, solved: (fields: Record<string, unknown>) => void) {
  const puzzle = shallowRef<Puzzle>()
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const moveX = ref(0)
  let track: Track | undefined
  let from: Finger = { pageX: 0, pageY: 0 }
  let maxWidth = 0
  let round = 0

  async function load() {
    const own = ++round
    track = undefined
    moveX.value = 0
    state.value = 'loading'
    const answer = await getDragCaptcha().catch(() => undefined)
    if (own !== round) return
    if (isOk(answer)) puzzle.value = answer!.data
    state.value = isOk(answer) ? 'ready' : 'failed'
  }

  function down(finger: Finger) {
    if (track || state.value !== 'ready') return
    const startTime = new Date()
    const { backgroundImageHeight: bgImageHeight, backgroundImageWidth: bgImageWidth } = puzzle.value!.captcha
    from = finger
    maxWidth = room()
    // The backend takes the first point's time in seconds, all others in milliseconds.
    const trackList: Track['trackList'] = [{ type: 'DOWN', t: startTime.getTime() / 1000, x: 0, y: 0 }]
    track = { bgImageHeight, bgImageWidth, startTime, stopTime: startTime, trackList }
  }

  function move({ pageX, pageY }: Finger) {
    if (!track) return
    moveX.value = Math.min(Math.max(pageX - from.pageX, 0), maxWidth)
    track.trackList.push({ type: 'MOVE', t: Date.now(), x: moveX.value, y: pageY - from.pageY })
  }

  async function up() {
    if (!track) return
    const data = track
    const own = round
    track = undefined
    data.stopTime = new Date()
    data.trackList.push({ type: 'UP', t: data.stopTime.getTime(), x: moveX.value, y: 0 })
    try {
      const answer = await checkDragCaptcha({ id: puzzle.value!.id, data })
      if (own !== round) return
      if (isOk(answer)) return solved(answer.data ?? {})
      toast('校验失败，请重新验证')
      void load()
    } catch (error) {
      if (own === round) reportFailure(error)
    }
  }

  /** Answers that are still on their way no longer count. */
  function leave() {
    round++
    track = undefined
  }

  return { puzzle, state, moveX, load, down, move, up, leave }
}
