import { inject, provide, ref, shallowReactive, watch, type InjectionKey } from 'vue'
import type {
  ConfirmRecord,
  OrderPacket,
  OrderProduct,
  ReserveField,
  StoreGroup,
} from '@/api/business/front/orderOperate'
import { orderInfoDetail } from '@/api/business/front/orderInfo'
import { memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import { memberInvoiceList } from '@/api/member/front/memberInvoice'
import { settingGetSettings } from '@/api/system/front/setting'
import { GIFT_LOG } from '@/components/gift/useBlessing'
import { callPhone } from '@/platform/calls'
import { copyText } from '@/platform/clipboard'
import { router, usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import appEvent from '@/utils/app-event'
import { isInCampusApp } from '@/utils/globalData'
import { useLoad, type Load } from '@/utils/load'
import { toCents, toYuan } from '@/utils/money'
import { dataOf, isRefusal, reportFailure, rowsOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import {
  addressOf,
  changeCount,
  firstAddress,
  firstChoices,
  invoiceOf,
  takePackets,
  togglePlatformCoupon,
  toggleShopCoupon,
} from './choices'
import {
  amountDue,
  goodsPrint,
  isBooking,
  isOfCart,
  isPickup,
  isTable,
  kind,
  newOrder,
  promotion,
  type Choices,
  type Invoice,
  type Order,
} from './order'
import type { Act } from './rows'
import { useDeliveryTypes } from './useDeliveryTypes'
import { usePricing } from './usePricing'
import { useSubmitOrder } from './useSubmitOrder'

const ADDRESS = memberStorage('addressId')
const NOTES = memberStorage('goodsRemark')
const INVOICE = memberStorage('invoice_info')
const INVOICE_NEEDED = memberStorage('is_need_invoice')
const forgetStored = () => [NOTES, INVOICE, INVOICE_NEEDED].forEach((key) => storage.remove(key))

/** Returns the choices to restore after a reload, with notes and invoice: goods pages delete these in `storage`. */
const pick = (choices: Choices) => {
  const { userDeliveryType, integral, isAutoCheckCoupon, platformCouponCode, storeCouponCode, virtualPre } = choices
  const { remark, invoice } = choices
  return {
    ...{ userDeliveryType, integral, isAutoCheckCoupon, platformCouponCode, storeCouponCode, virtualPre },
    ...{ remark, invoice },
  }
}

const SETTINGS = [
  'integral_cash_out_is_enable',
  'integral_conversion_ratio',
  'integral_use_lowest_amount',
  'integral_max_deduct_rate',
]

const NONE: Invoice = { invoice_info: '', invoice_content: '', invoiceId: '' }

/** Returns the invoice that the buyer chose on the invoice page, or `NONE`. */
function storedInvoice(): Invoice {
  const {
    invoice_title,
    company_name,
    invoice_content = '',
    invoiceId = '',
  } = storage.get<Record<string, string | undefined>>(INVOICE) ?? {}
  const title = invoice_title || company_name
  return title ? { invoice_info: `${title} `, invoice_content, invoiceId } : NONE
}

export type Sheet = Act | 'pointsRule' | 'regions' | 'details'

/** Runs the order confirmation: loads prices, applies the buyer's choices and submits the order. */
export function useCheckout(explain: (popup: 0 | 1) => void) {
  const page = usePage()
  const { query } = page
  // The stored notes and invoice may belong to an earlier order.
  if (!page.restored) forgetStored()
  const order: Order = shallowReactive(newOrder(query, storedInvoice(), (query.giftBuy && storage.get(GIFT_LOG)) || {}))
  /** Choices that survive a reload. For an existing order, `addressId` is only set if the buyer changed the address. */
  const kept = { ...pick(order.choices), addressId: undefined as Id | undefined }
  page.persistForm(kept)
  const { addressId: _, ...choices } = kept
  Object.assign(order.choices, choices)
  watch(
    () => pick(order.choices),
    (now) => Object.assign(kept, now),
  )

  /** The sheet that is open, and the id of its shop. */
  const sheet = ref<Sheet | ''>('')
  const sheetStore = ref<Id>('')

  const pricing = usePricing(order, page)
  const deliveryTypes = useDeliveryTypes(order, pricing)

  /** Whether prices may be outdated: another page was open, or a request failed. The next submit then reloads them. */
  let isOutdated = false
  async function priceAgain() {
    const before = goodsPrint(order)
    // Reset this before the request, because a choice during the request may set it again.
    isOutdated = false
    if (!(await pricing.price())) {
      isOutdated = true
      return false
    }
    if (goodsPrint(order) !== before) {
      order.userDeliveryTypeResult = null
      void deliveryTypes()
    }
    return true
  }

  let addressRead: Promise<void> | undefined
  /**
   * Waits for running price requests. Returns whether the order is still the one that the buyer saw at the tap.
   * `checkOrder` lets the backend check the order, and shows the buyer which goods are missing.
   */
  async function settled(checkOrder: () => Promise<true | undefined>) {
    const dueNow = () => toCents(amountDue(order))
    const [goods, due, wasPickup, { orderAddress }] = [goodsPrint(order), dueNow(), isPickup(order), order.choices]
    await addressRead
    if (!(await pricing.settled())) return false
    if ((isOutdated || isOfCart(order)) && !(await priceAgain())) {
      // The backend refuses a price if all goods are missing, or if the remaining goods allow fewer points.
      const isSound = isOfCart(order) && pricing.isRefused() && (await checkOrder())
      if (isSound && order.choices.integral) await pricing.price({ integral: 0 })
      return false
    }
    if (goods !== goodsPrint(order)) {
      toast('商品有变动，请确认后再提交')
      await checkOrder()
    } else if (orderAddress !== order.choices.orderAddress) toast('收货地址有变动，请确认后再提交')
    else if (!isBooking(order) && !(await deliveryTypes()).length) toast('暂无可配送方式')
    else if (wasPickup !== isPickup(order)) toast(`该订单${wasPickup ? '不支持' : '需'}到店自提，请确认后再提交`)
    else if (due !== dueNow()) toast(`应付金额已变为¥${toYuan(dueNow())}，请确认后再提交`)
    else return true
    return false
  }

  const { isPreventClick, resume, ...submitting } = useSubmitOrder(
    order,
    page,
    { ...pricing, settled },
    {
      explain,
      showRegions: () => (sheet.value = 'regions'),
    },
  )

  const getAddressList = () => rowsOf(memberAddressList())

  const firstPrice = () =>
    pricing.loadFirstPrice().catch((failure) => {
      if (!order.choices.integral || !isRefusal(failure)) throw failure
      // The member may have spent the points since they were chosen. Load the price without them.
      reportFailure(failure)
      pricing.note({ integral: 0 })
      return pricing.loadFirstPrice()
    })

  /** Continues without addresses or invoices if the backend refuses them, because not every order needs them. */
  function noneIfRefused(failure: unknown) {
    if (!isRefusal(failure)) throw failure
    reportFailure(failure)
    return []
  }

  async function loadCheckout() {
    if (isTable(order)) return firstPrice()
    const addresses = await getAddressList().catch(noneIfRefused)
    // A balance payment (尾款) uses the address and the invoice of its order.
    const { orderSn } = query
    const own = orderSn ? await dataOf(orderInfoDetail({ orderSn })) : undefined
    const before = own && addressOf(own, addresses)
    const usual = before === undefined ? firstAddress(addresses, storage.get(ADDRESS)) : before
    const chosen = kept.addressId && firstAddress(addresses, kept.addressId)
    pricing.note({ orderAddress: chosen || usual })
    const record = await firstPrice()
    if (own) {
      // The order may have a note from an earlier attempt to pay the balance.
      const noted = record.storeGroupList.map(({ storeId }) => [storeId, own.orderRemark ?? ''])
      pricing.note({ remark: { ...Object.fromEntries(noted), ...order.choices.remark } })
    } else kept.addressId ??= order.choices.orderAddress?.addressId
    const { invoice_info } = order.choices.invoice
    if (own?.invoice?.invoiceTitle && !invoice_info && storage.get(INVOICE_NEEDED) !== false) {
      const invoice = invoiceOf(own.invoice, await rowsOf(memberInvoiceList()).catch(noneIfRefused))
      if (invoice) pricing.note({ invoice })
      else toast('请重新选择发票')
    }
    return record
  }

  /** Loads the first price, or later the price of the current choices. */
  async function loadPrice(): Promise<ConfirmRecord> {
    if (!load.data) return loadCheckout()
    await priceAgain()
    return order.allData
  }

  const load: Load<ConfirmRecord> = useLoad(loadPrice, {
    immediate: false,
    renews: true,
    fill(record) {
      order.isVG = Number(record.isVirtualGoods) || kind.PHYSICAL
      pricing.begin(record, firstChoices(order, record, storage.get(NOTES) ?? order.choices.remark))
      void deliveryTypes()
    },
  })

  useLoad(() => rowsOf(settingGetSettings({ names: SETTINGS.join() })), {
    report: sayNothing,
    onLoad: (rules) => (order.intRuleList = rules),
  })

  // Ignore choices while the order is being submitted.
  const choose = async (change: Partial<Choices>) => !isPreventClick.value && pricing.price(change)
  const note = (change: Partial<Choices>) => void (isPreventClick.value || pricing.note(change))

  let way = ''
  async function changeDelivery(type: string) {
    if (isPreventClick.value) return
    way = type
    if ((await pricing.deliver(type)) || pricing.isRefused() || way !== type) return
    // The response was lost. Keep the buyer's choice, and load its price at the next tap on the submit button.
    pricing.note({ userDeliveryType: type })
    isOutdated = true
  }

  /** Reloads the shown address. If the member has deleted it, the default address replaces it. */
  async function readAddress({ orderAddress }: Choices) {
    const addresses = await getAddressList().catch(sayNothing)
    // The buyer may have chosen another address during the request.
    if (!addresses || order.choices.orderAddress !== orderAddress) return
    const now = firstAddress(addresses, orderAddress?.addressId) ?? firstAddress(addresses)
    if (JSON.stringify(now) === JSON.stringify(orderAddress)) return
    await pricing.price({ orderAddress: now })
    kept.addressId = order.choices.orderAddress?.addressId
  }

  function operateAddress() {
    const { choices } = order
    const query = { source: 1, sourceId: choices.orderAddress?.addressId ?? '' }
    const list = router.navigate({ path: '/expackage/address/list', query })
    // Even if no other address was chosen in the list, the shown one may have been edited or deleted there.
    list?.on('unload', () => {
      if (!page.closed && order.choices.orderAddress === choices.orderAddress) addressRead = readAddress(choices)
    })
  }

  function toInvoice() {
    const query = { isVatInvoice: order.allData.isVatInvoice ?? true }
    if (router.navigate({ path: '/expackage/invoice/myInvoice', query })) note({ invoice: NONE })
  }

  function open(act: Sheet, group?: StoreGroup) {
    if (act === 'invoice') return toInvoice()
    sheetStore.value = group?.storeId ?? ''
    sheet.value = act
  }

  function inputRemark({ storeId }: StoreGroup, text: string) {
    const remark = { ...order.choices.remark, [storeId]: text }
    note({ remark })
    storage.set(NOTES, remark)
  }

  const inputReserve = (field: ReserveField, reserveValue: string) =>
    note({
      virtualPre: order.choices.virtualPre.map((row) =>
        row.reserveNameId === field.reserveNameId ? { ...row, reserveValue } : row,
      ),
    })

  function count(group: StoreGroup, step: 1 | -1) {
    const change = changeCount(order.choices, group, step)
    if (typeof change === 'string') toast(change, { duration: 2000 })
    else void choose(change)
  }

  function goCallStore({ deliveryPhone }: OrderProduct) {
    if (!deliveryPhone) toast('该商家暂未设置自提联系电话')
    else if (isInCampusApp()) appEvent.callPhone(deliveryPhone)
    else callPhone(deliveryPhone)
  }

  page.on('show', () => {
    const invoice = storedInvoice()
    // A goods page may have cleared the stored invoice. The buyer's choice then stays.
    if (invoice !== NONE) note({ invoice })
    if (load.failed) void load.reload()
    isOutdated = !!load.data
    if (isOutdated && !isPreventClick.value) void priceAgain()
  })
  page.on('unload', forgetStored)
  void resume(load.reload)

  return {
    order,
    load,
    sheet,
    sheetStore,
    isPreventClick,
    ...submitting,
    open,
    userDeliveryTypeChange: (type: string) => void changeDelivery(type),
    inputRemark,
    inputReserve,
    goCallStore,
    addCount: (group: StoreGroup) => count(group, 1),
    reduceCount: (group: StoreGroup) => count(group, -1),
    store_red: (storeId: Id, code: string) => choose(toggleShopCoupon(order.choices, storeId, code)),
    platform_red: (code: string) => choose(togglePlatformCoupon(order.choices, code)),
    payWithPackets: (group: StoreGroup, packets: OrderPacket[]) => choose(takePackets(order.choices, group, packets)),
    payWithPoints: (integral: number) => choose({ integral }),
    checkAgrement: () => note({ check_agreement: !order.choices.check_agreement }),
    agreement: () => {
      const name = Number(order.allData.promotionType) === promotion.LADDER ? 'ladder' : 'presale'
      router.navigate(`/standard/${name}/agreement/agreement`)
    },
    toCopyAPP: (text: string) =>
      copyText(text).then(
        () => toast('已复制地址，可前往地图导航粘贴'),
        () => toast('复制失败~'),
      ),
    goStoreDetail: ({ unionStoreId, storeId }: StoreGroup) =>
      router.navigate({
        path: '/standard/store/shopHomePage',
        query: { vid: unionStoreId || storeId, ...(query.qrCodeId && { qrCodeId: query.qrCodeId }) },
      }),
    operateAddress,
    /** The address list calls this with the chosen address. */
    async changeAddress(orderAddress: OrderAddress) {
      storage.set(ADDRESS, orderAddress.addressId)
      kept.addressId = orderAddress.addressId
      // After a reload, an address can be chosen before the first price has loaded. Load the first price again.
      if (load.loading && !load.data) return load.reload()
      await choose({ orderAddress })
      // If the new address could not be priced, the previous one is back.
      kept.addressId = order.choices.orderAddress?.addressId
    },
  }
}

type Checkout = ReturnType<typeof useCheckout>

const key: InjectionKey<Checkout> = Symbol('checkout')
export const provideCheckout = (checkout: Checkout) => provide(key, checkout)
export const useCheckoutPage = () => inject(key)!
