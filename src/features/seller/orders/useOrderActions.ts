/*
 * Turns a click on an order's button into its effect. Copying, navigation and chats happen at once
 * in `run`, while the remaining actions first store a question in `asked` and open the dialog.
 * `confirm` then sends the request for that question, and afterwards the open pages are
 * invalidated so that they load the order's new state.
 */
import { reactive, ref, shallowRef, watch } from 'vue'
import { mobileLogisticsDeliver } from '@/api/business/seller/logistics'
import {
  mobileOrderInfoCancel,
  mobileOrderInfoHotelConfirmOrder,
  type OrderHead,
  type SellerOrder,
  type SellerOrderRow,
} from '@/api/business/seller/orderInfo'
import { copyText } from '@/platform/clipboard'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { withoutNulls } from '@/utils/answers'
import { passes } from '@/utils/checks'
import { openSellerChat } from '@/utils/openChat'
import { accepted } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { offers, type Action, type BookingAction } from './buttons'

/**
 * Runs the buttons of orders, in lists and on their own page. A page calls it once and has one `BookingDialog`, which
 * closes when the `orders` on the page no longer offer its action.
 */
export function useOrderActions(orders: () => OrderHead[], from?: string) {
  // Stays set when the dialog closes; `show` alone tells whether it is open.
  const asked = shallowRef<{ action: BookingAction; orderSn: string; goodsName?: string }>()
  const show = ref(false)
  /** Cancel reasons by order number. They are kept when the dialog closes. */
  const reasons = reactive<Record<string, string>>({})

  function run(action: Action, order: SellerOrder & SellerOrderRow) {
    const { orderSn, orderState } = order
    // Defaults in a destructuring replace only `undefined`, so nulls have to be removed first or
    // they would appear in the copied text.
    const { receiverName = '', receiverMobile = '', receiverAreaInfo = '', receiverAddress = '' } = withoutNulls(order)
    const query = { orderState, receiverAddress, receiverMobile, receiverName, orderSn }
    switch (action) {
      case 'copy': {
        // The region is left out if the address already begins with it. A missing region is an
        // empty string, with which every address begins, so nothing is added then either.
        const area = receiverAddress.startsWith(receiverAreaInfo) ? '' : receiverAreaInfo
        return copyText(
          `收货人：${receiverName}\n联系电话：${receiverMobile}\n收货地址：${area}${receiverAddress}`,
        ).then(
          () => toast('复制成功', { icon: 'success' }),
          () => toast('复制失败~'),
        )
      }
      case 'deliver':
        return router.navigate({
          path: '/seller_order/deliverGoods',
          query: { ...query, expressNumber: order.expressNumber ?? '', from },
        })
      case 'track':
        return router.navigate({ path: '/seller_order/logisticsDetail', query })
      case 'chatBuyer':
        return openSellerChat({ memberId: order.memberId, chatName: order.memberName })
      case 'chatPlatform':
        return openSellerChat()
      default:
        // Takes whichever list of products the record has. The first product names the booking; an
        // empty list leaves the name undefined.
        const [line] = order.orderProductList ?? order.orderProductListVOList ?? []
        // Each click creates a new object, and `confirm` relies on that to tell one question from
        // the next.
        asked.value = { action, orderSn, goodsName: line?.goodsName }
        show.value = true
    }
  }

  const calls = {
    // Reads the reason at the moment of sending, exactly as typed; only the check for a blank one
    // trims it.
    cancel: (orderSn: string) => mobileOrderInfoCancel({ orderSn, cancelReason: reasons[orderSn] }),
    accept: (orderSn: string) => mobileOrderInfoHotelConfirmOrder({ orderSn }),
    verify: (orderSn: string) =>
      mobileLogisticsDeliver({ orderSn, deliverMold: 1, logisticStyle: 'no_need_logistics' }),
  }

  const confirm = useSubmit(
    async () => {
      // A confirmation that arrives after the dialog has closed must not send anything, as `asked`
      // still holds the old question.
      if (!show.value) return
      // Kept in a constant because `asked` may change while the request runs.
      const question = asked.value!
      const { action, orderSn } = question
      // Only a cancellation needs a reason. The `?.` covers an order for which nothing has been
      // typed yet.
      if (!passes(action === 'cancel' && !reasons[orderSn]?.trim() && '备注不能为空')) return
      const { msg } = await accepted<unknown>(calls[action](orderSn))
      toast(msg)
      // Compares the objects, not the order numbers: if the user has asked again meanwhile, even
      // about the same order, the new dialog stays open.
      if (asked.value === question) show.value = false
      // Pages below the current one may show the same order, so all open pages are invalidated.
      for (const page of router.pages) page.invalidate()
    },
    { each: () => asked.value?.orderSn },
  )

  // After a reload, the question may be out of date: the order may have left the list, or its new
  // state may no longer offer the action. The dialog closes in both cases.
  watch(orders, (renewed) => {
    const { action, orderSn } = asked.value ?? {}
    if (action && !renewed.some((order) => order.orderSn === orderSn && offers(order, action))) show.value = false
  })

  // `reactive` unwraps the refs, so the dialog can assign `dialog.show = false` and thereby change
  // `show` itself.
  return { run, dialog: reactive({ asked, show, reasons, confirm }) }
}

export type BookingQuestion = ReturnType<typeof useOrderActions>['dialog']
