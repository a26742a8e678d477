import { router, usePage, type Address } from '@/platform/page'
import { Refusal, reportBriefly, sayNothing } from '@/utils/request'

const DRILL_MS = 150

/** For a block that the page can do without. */
export const reportBlock = (failure: unknown) => (failure instanceof Refusal ? reportBriefly : sayNothing)(failure)

/** Opens the next level once the tap has been seen; of several quick taps the first counts. */
export function useDrill() {
  const page = usePage()
  return (to: Address) => void page.timeout(() => router.current === page && router.navigate(to), DRILL_MS)
}
