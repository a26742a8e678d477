/*
 * Wraps a saving call for a page: shows the server's message, then goes back one second later.
 */
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { $back } from '@/utils/navigation'
import { accepted, type Answer, type Report } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const BACK_MS = 1000

/** Saves once, says so and goes back. */
export function useSave(call: () => Promise<Answer>, report: Report) {
  const page = usePage()
  return useSubmit(
    async () => {
      // If this line throws, no return is scheduled and the page stays open.
      toast((await accepted(call())).msg)
      page.later(BACK_MS, $back)
      return 'leaving'
    },
    { report },
  )
}
