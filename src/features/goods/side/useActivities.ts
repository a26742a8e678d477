import { cashbackProductCashInfo } from '@/api/promotion/front/cashback'
import { seckillIsRemind } from '@/api/promotion/front/seckill'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isOutcomeUnknown, reportRefusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { GoodsPage, GoodsState } from '../state'

/** Returns a load for the cash-back (排队免单) on the current product. Call `reload()` to start it. */
export const useCashBack = (state: GoodsState, queueId: () => string | undefined) =>
  useLoad(() => dataOf(cashbackProductCashInfo({ promotionId: queueId() ?? '', productId: state.productId })), {
    immediate: false,
    report: reportRefusal,
    onLoad: ({ finalAmount, spreaderAmount }) => Object.assign(state, { fanliAmount: finalAmount, spreaderAmount }),
  })

/** Returns the action that switches the reminder for an announced seckill on or off. */
export function useReminder({
  state,
  requireMember,
  getGoodsDetailDynamic,
}: Pick<GoodsPage, 'state' | 'requireMember' | 'getGoodsDetailDynamic'>) {
  /** Seckill whose reminder state is unknown. The next tap only reloads it: a second request might undo the first. */
  let doubted: GoodsState['secKillInfo'] = null
  return useSubmit(async () => {
    if (!requireMember()) return
    const info = state.secKillInfo!
    if (info === doubted) return getGoodsDetailDynamic()
    const asked = accepted(seckillIsRemind({ key: session.token ?? '', stageProductId: info.stageProductId }))
    const answer = await asked.catch((failure) => {
      if (isOutcomeUnknown(failure)) doubted = info
      throw failure
    })
    toast(answer.msg ?? '')
    if (state.secKillInfo) state.secKillInfo = { ...state.secKillInfo, isRemind: !Number(info.isRemind) }
  })
}
