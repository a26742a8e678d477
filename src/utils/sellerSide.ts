import { loading } from '@/platform/ui'
import { session } from '@/store/session'

interface Options {
  /** Refuses a member without a shop. This is the default. `false` allows the pages for opening a shop. */
  shopOnly?: boolean
  /** Does not open the seller's home, because the caller shows a page itself. */
  stay?: boolean
}

let change: (options: Options) => Promise<void>

/** Sets how the app changes to the seller's side. Called at start-up. */
export const changeToSellerBy = (run: typeof change) => void (change = run)

export async function onSellerSide<T>(act: () => T, options: Options = {}) {
  if (!session.isSeller) await change(options).finally(loading('正在切换中'))
  return act()
}
