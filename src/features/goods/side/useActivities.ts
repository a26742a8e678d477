import { cashbackProductCashInfo } from '@/api/promotion/front/cashback'
import { seckillIsRemind } from '@/api/promotion/front/seckill'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, reportRefusal } from '@/utils/request'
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
export const useReminder = ({ state, isMember }: Pick<GoodsPage, 'state' | 'isMember'>) =>
  useSubmit(async () => {
    if (!isMember()) return
    const info = state.secKillInfo!
    const answer = await accepted(
      seckillIsRemind({
        key: session.token ?? '',
        stageProductId: info.stageProductId,
      }),
    )
    toast(answer.msg ?? '')
    if (state.secKillInfo) state.secKillInfo = { ...state.secKillInfo, isRemind: !Number(info.isRemind) }
  })
