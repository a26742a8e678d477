import { ref, shallowRef } from 'vue'
import { cartCartList, cartCheckedCarts } from '@/api/business/front/cart'
import { checkRefusalOf, orderOperateCheck, type CheckRefusal } from '@/api/business/front/orderOperate'
import { useBlessing } from '@/components/gift/useBlessing'
import { router } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { accepted, dataOf, isRefusal, Refusal, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { emptyCart, idOf, linesOf, selectedLines } from './rules'
import { apartText, GIFT_BASKET, settleFields, TABLE, tableFields } from './settle'
import type { CartState } from './state'

/** Checks the selected goods and opens the order confirmation (结算). */
export function useSettle(cart: CartState) {
  const { page, isTab, cartType, token, member, tempList } = cart
  const storeMegeMsg = ref('')
  const no_good_info = shallowRef<CheckRefusal | null>(null)
  const isShowGiftPopup = ref(false)

  const blessing = useBlessing({ immediate: false })

  function goOn() {
    const isGift = cartType.value === GIFT_BASKET
    if (isGift) blessing.keep()
    const ofType = isGift
      ? { giftBuy: 1 }
      : cartType.value === TABLE
        ? { foodBuy: 1, qrCodeId: page.query.qrCodeId }
        : {}
    isShowGiftPopup.value = false
    // The page's address identifies the order. `settledAt` makes it unique, so that the next cart is a new order.
    const query = { orderType: 1, ifcart: 1, ...ofType, settledAt: Date.now() }
    router.navigate({ path: '/expackage/order/confirmOrder', query })
  }

  function explain(refusal: Refusal) {
    const reason = checkRefusalOf(refusal)
    if (!reason) return reportFailure(refusal)
    storeMegeMsg.value = isTab ? apartText(reason, !!globalData.ccbInfo?.ccbParamSJ) : ''
    if (!storeMegeMsg.value) no_good_info.value = reason
  }

  /** Unticks goods of other restaurants. Otherwise they would be ordered, too, because all tables share one cart. */
  async function untickOthers() {
    const all = await dataOf(cartCartList({ cartType: TABLE }), null)
    const own = linesOf(tempList.value).map(idOf)
    const others = selectedLines({ ...emptyCart, ...all })
      .map(idOf)
      .filter((id) => !own.includes(id))
    if (others.length) await accepted(cartCheckedCarts({ cartType: TABLE, cartIds: others.join(), checked: 0 }))
  }

  const testConfirmOrder = useSubmit(async () => {
    const own = member.value
    const isHere = () => page.isTop && member.value === own
    // Leave the number box, so that a quantity that is still being typed counts for the order.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    const order = await own?.settle()
    if (!order || !isHere()) return
    if (cartType.value === TABLE) await untickOthers()
    const fields = isTab
      ? settleFields(tempList.value, cartType.value)
      : tableFields(cartType.value, page.query.qrCodeId)
    try {
      await accepted(orderOperateCheck(fields))
    } catch (failure) {
      if (!isRefusal(failure)) throw failure
      return isHere() && explain(failure)
    }
    // Stay in the cart if the buyer has changed the order during the check.
    if ((await own?.settle()) === order && isHere()) goOn()
  })

  const createOrder = useSubmit(async () => {
    if (!token.value) {
      const texts = { title: '提示', content: '需要先登录才能下单哦~', confirmText: '去登录', cancelText: '我再看看' }
      if (await modal(texts)) cart.navToLogin()
      return
    }
    const buyable = selectedLines(tempList.value).filter((line) => Number(line.productState) === 1)
    if (!buyable.length) return toast('您还没有选中商品')
    if (cartType.value !== GIFT_BASKET) return testConfirmOrder()
    blessing.load()
    isShowGiftPopup.value = true
  })

  function refreshCartInfo() {
    no_good_info.value = null
    void cart.refresh()
  }

  return {
    storeMegeMsg,
    no_good_info,
    isShowGiftPopup,
    blessing,
    testConfirmOrder,
    createOrder,
    refreshCartInfo,
  }
}
