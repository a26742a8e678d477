import { ref, shallowRef } from 'vue'
import { orderOperateCheck, type CheckRefusal } from '@/api/business/front/orderOperate'
import { settingGetBlessingCoverList, settingGetSettings } from '@/api/system/front/setting'
import { router } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { isOk, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { selectedLines } from './rules'
import { apartText, GIFT_BASKET, settleFields, TABLE, tableFields } from './settle'
import type { CartState } from './state'

const REFUSED = 267
const GIFT_LOG = memberStorage('giftLog')
const nothing = () => undefined

/** The way from the cart to the order. */
export function useSettle(cart: CartState) {
  const { page, isTab, cartType, token, member, tempList } = cart
  const storeMegeMsg = ref('')
  const no_good_info = shallowRef<CheckRefusal | null>(null)
  const isShowGiftPopup = ref(false)

  const blessingCoverList = shallowRef<{ coverPath: string }[]>([])
  /** -1: none, the goods' picture serves. */
  const blessingCoverActiveIndex = ref(-1)
  const defaultNotes = ref('')
  const blessingNotes = ref('')

  async function getBlessings() {
    const [covers, words] = await Promise.all([
      settingGetBlessingCoverList({ pageSize: 1000 }).catch(nothing),
      settingGetSettings({ names: 'blessing_words' }).catch(nothing),
    ])
    if (isOk(covers)) blessingCoverList.value = covers?.data?.list ?? []
    if (isOk(words)) blessingNotes.value = defaultNotes.value = words?.data?.[0] ?? ''
  }
  if (!isTab || token.value) void getBlessings()

  function goOn() {
    const isGift = cartType.value === GIFT_BASKET
    if (isGift) {
      const { coverPath = '' } = blessingCoverList.value[blessingCoverActiveIndex.value] ?? {}
      storage.set(GIFT_LOG, { coverPath, blessingNotes: blessingNotes.value })
    }
    const ofType = isGift
      ? { giftBuy: 1 }
      : cartType.value === TABLE
        ? { foodBuy: 1, qrCodeId: page.query.qrCodeId }
        : {}
    isShowGiftPopup.value = false
    router.navigate({ path: '/expackage/order/confirmOrder', query: { orderType: 1, ifcart: 1, ...ofType } })
  }

  const testConfirmOrder = useSubmit(async () => {
    const own = member.value
    const isHere = () => page.isTop && member.value === own
    // A count that is being typed belongs to the order.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    const order = await own?.settle()
    if (!order || !isHere()) return
    const fields = isTab
      ? settleFields(tempList.value, cartType.value)
      : tableFields(cartType.value, page.query.qrCodeId)
    const answer = await orderOperateCheck(fields)
    // Who has changed the order since the tap stays here.
    if (isOk(answer) && (await own?.settle()) === order && isHere()) return goOn()
    if (isOk(answer) || !isHere()) return
    if (answer.state !== REFUSED || !answer.data) return isTab ? undefined : reportFailure(answer)
    storeMegeMsg.value = isTab ? apartText(answer.data, !!globalData.ccbInfo?.ccbParamSJ) : ''
    if (!storeMegeMsg.value) no_good_info.value = answer.data
  })

  const createOrder = useSubmit(async () => {
    if (!token.value) {
      const texts = { title: '提示', content: '需要先登录才能下单哦~', confirmText: '去登录', cancelText: '我再看看' }
      if (await modal(texts)) cart.navToLogin()
      return
    }
    const buyable = selectedLines(tempList.value).filter((line) => Number(line.productState) === 1)
    if (!buyable.length) return toast('您还没有选中商品')
    if (cartType.value === GIFT_BASKET) isShowGiftPopup.value = true
    else await testConfirmOrder()
  })

  function refreshCartInfo() {
    no_good_info.value = null
    void cart.refresh()
  }

  return {
    storeMegeMsg,
    no_good_info,
    isShowGiftPopup,
    blessingCoverList,
    blessingCoverActiveIndex,
    defaultNotes,
    blessingNotes,
    testConfirmOrder,
    createOrder,
    refreshCartInfo,
  }
}
