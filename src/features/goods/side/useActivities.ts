import { cashbackProductCashInfo } from '@/api/promotion/front/cashback'
import { seckillIsRemind } from '@/api/promotion/front/seckill'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isOutcomeUnknown, reportRefusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { GoodsPage, GoodsState } from '../state'

/** What the queue would pay back for the product in use; `reload()` asks. */
export const useCashBack = (state: GoodsState, queueId: () => string | undefined) =>
  useLoad(() => dataOf(cashbackProductCashInfo({ promotionId: queueId() ?? '', productId: state.productId })), {
    immediate: false,
    report: reportRefusal,
    onLoad: ({ finalAmount, spreaderAmount }) => Object.assign(state, { fanliAmount: finalAmount, spreaderAmount }),
  })

/** Asks to be reminded of an announced seckill, or no longer. */
export function useReminder({
  state,
  isMember,
  getGoodsDetailDynamic,
}: Pick<GoodsPage, 'state' | 'isMember' | 'getGoodsDetailDynamic'>) {
  /** The call is a toggle: after a lost answer only a renewed record says how it stands. */
  let doubted: GoodsState['secKillInfo'] = null
  return useSubmit(async () => {
    if (!isMember()) return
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
