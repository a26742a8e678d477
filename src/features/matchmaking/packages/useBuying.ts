import type { MemberOrder, MemberPackage, Purchase } from '@/api/zozorazor/packages'
import { router, usePage, type Address } from '@/platform/page'
import { dataOf, type Answer } from '@/utils/request'
import { tell, withRequestId } from '../shared/client'
import { fails, useConfirmedSubmit } from '../shared/steps'
import { fmtMoney } from '../shared/texts'

interface Buying {
  /**
   * Name under which the request id is stored. The id prevents a double order. The order list must clear it with
   * `clearRequestId`: there the member sees whether the order exists.
   */
  scope: string
  ask(chosen: MemberPackage): Promise<boolean>
  send(purchase: Purchase, chosen: MemberPackage): Promise<Answer<MemberOrder>>
  /** Text that tells where to pay the order. */
  advice: string
  list: Address
  ordered?(order: Partial<MemberOrder>): void
}

/** Orders a package after a confirmation. Then opens the list in which the order is paid. */
export function useBuying({ scope, ask, send, advice, list, ordered }: Buying) {
  const page = usePage()
  return useConfirmedSubmit(
    ask,
    async (chosen) => {
      const { packageId, salePrice } = chosen
      const answer = withRequestId(scope, '', { packageId, salePrice }, (idempotentKey) =>
        send({ packageId, payMode: 1, idempotentKey }, chosen),
      )
      const order: Partial<MemberOrder> = await dataOf(answer, {})
      void tell(
        '下单成功',
        `会员订单 ${order.moNo ?? ''} 已创建，应付 ${fmtMoney(order.payAmt ?? salePrice)}。${advice}`,
      ).then(() => {
        ordered?.(order)
        if (page.isTop) router.navigate(list)
      })
    },
    fails('下单失败'),
  )
}
