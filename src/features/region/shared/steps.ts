import { router, usePage, type Address } from '@/platform/page'
import { Refusal, reportBriefly, sayNothing } from '@/utils/request'

const DRILL_MS = 150

/** Reports a failed block that the page can do without. Only a refusal is shown, and only briefly. */
export const reportBlock = (failure: unknown) => (failure instanceof Refusal ? reportBriefly : sayNothing)(failure)

/** Returns a function that opens the next level after a moment, so that the tap is visible. It ignores further taps. */
export function useDrill() {
  const page = usePage()
  return (to: Address) => void page.timeout(() => router.current === page && router.navigate(to), DRILL_MS)
}
