import { toast } from '@/platform/ui'
import { useCountdown } from '@/utils/countdown'
import { accepted, type Answer, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const PAUSE_S = 59

/** Requests a code by SMS or email. `left` counts the seconds until another one may be requested. */
export function useSmsCode<Args extends unknown[]>(
  request: (...args: Args) => Promise<Answer<unknown>>,
  { quiet = false, seconds = PAUSE_S, report }: { quiet?: boolean; seconds?: number; report?: Report } = {},
) {
  const { left, start } = useCountdown()
  const send = useSubmit(
    async (...args: Args) => {
      const answer = await accepted(request(...args))
      start(seconds)
      if (!quiet) toast(answer.msg ?? '')
    },
    { report },
  )
  return { left, send, end: () => start(0) }
}
