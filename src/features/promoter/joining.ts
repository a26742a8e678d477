/*
 * Decides what a member who is not yet a promoter sees: a button, a dead button with the review
 * state, or the progress towards a goal. The review state is looked at before the way of joining.
 */
import type { SpreaderInfo } from '@/api/spreader/front/spreader'
import type { Amount } from '@/utils/types'

export const GIFT_BAG = 4
const UNDER_REVIEW = 1
export const REFUSED = 3

export type Joining = { button: string; inert?: boolean } | { goal: string; figures: string; percent: number }

const APPLY = { button: '立即申请' }

/**
 * With 1 of 3, the figures are 1/3 and the percentage is 33. A target of zero counts as reached,
 * which avoids dividing by it.
 */
const after = (goal: string, has: Amount = 0, needs: Amount = 0): Joining =>
  Number(has) >= Number(needs)
    ? APPLY
    : { goal, figures: `${has || 0}/${needs}`, percent: Math.round((Number(has) / Number(needs)) * 100) }

const WAYS: Record<number, ((info: SpreaderInfo) => Joining) | undefined> = {
  1: () => APPLY,
  2: ({ buyAmount, minAmount }) => after('达到消费金额成为平台推手', buyAmount, minAmount),
  3: ({ buyNum, minNum }) => after('达到消费次数成为平台推手', buyNum, minNum),
  [GIFT_BAG]: () => ({ button: '购买礼包' }),
}

/** Returns the button or the progress towards becoming a promoter. `again`: a refused member may apply once more. */
export function joiningOf(info: SpreaderInfo, again = false): Joining | undefined {
  if (info.isSpreader) return
  const state = Number(info.state)
  // Must stay before the next check, which also matches a refusal.
  if (state === REFUSED && again) return APPLY
  if (state === UNDER_REVIEW || state === REFUSED) return { button: info.stateValue ?? '', inert: true }
  return WAYS[Number(info.type)]?.(info)
}
