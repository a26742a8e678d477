import { loading } from '@/platform/ui'
import { session } from '@/store/session'

interface Options {
  /** A member without a shop is refused. */
  shopOnly?: boolean
  /** Without opening the seller's home: the pages of that side are there already. */
  stay?: boolean
}

let change: (options: Options) => Promise<void>

/** Start-up says how: it throws when the member has no shop. */
export const changeToSellerBy = (run: typeof change) => void (change = run)

export async function onSellerSide<T>(act: () => T, options: Options = {}) {
  if (!session.isSeller) await change(options).finally(loading('正在切换中'))
  return act()
}
