import { sayNothing } from '@/utils/request'

const ASK_MS = 1000
const TIMES = 4

/** A payment app may report a failure although it has taken the money, of which the backend hears a moment later. */
export async function paidLate(isPaid: () => Promise<unknown>) {
  for (let asked = 1; ; asked++) {
    if (await isPaid().catch(sayNothing)) return true
    if (asked === TIMES) return false
    await new Promise((resolve) => setTimeout(resolve, ASK_MS))
  }
}
