import { computed, reactive, ref, watch } from 'vue'
import { mobileLogisticsDeliver, mobileLogisticsDeliverHis } from '@/api/business/seller/logistics'
import {
  mobileOrderInfoDetail,
  mobileOrderInfoGetLogisticsStyle,
  type OrderProduct,
  type SellerOrder,
} from '@/api/business/seller/orderInfo'
import { mobileExpressList } from '@/api/seller/seller/express'
import { mobileStoreDetail } from '@/api/seller/seller/store'
import { mobileSettingGetSupportLogisticsList } from '@/api/system/seller/setting'
import { mobileFreightSpecList } from '@/api/travel/seller/courier'
import { usePage, type Address } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { modal, toast } from '@/platform/ui'
import { session } from '@/store/session'
import { passes } from '@/utils/checks'
import { hashOf } from '@/utils/hashOf'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { memberNote } from '@/utils/memberNotes'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, isRefusal, Refusal, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { hasJustCorrected } from '@/utils/taps'
import { state } from '../buttons'
import { endAtList } from '../endAtList'
import { ARRIVE_MS, mergeSources, PICK_UP_MS, type DeliveryForm, type Sources } from './form'
import { bodyOf, faultOf, offeredStyles } from './styles'
import { useCourierPay } from './useCourierPay'
import { useFee } from './useFee'

const LEAVE_MS = 500
const PAID_MS = 1500
const PAID_BEFORE = '配送费已支付，订单状态可能稍后更新，请勿重复发货。如配送已取消或货物已退回，可重新发货。'
const PAID_ELSEWHERE =
  '配送费已支付，配送员会送往修改前的地址。订单变为“待收货”后、配送员接单前，可在“查看物流”中点“取消订单”，再重新发货；买家的订单不会取消。'
const SENT_BY_COURIER =
  '配送费已支付，重新发货后无法再取消这次配送。配送员接单前，可先在“查看物流”中点“取消订单”，再重新发货；买家的订单不会取消。如配送已取消或已过期，可直接重新发货。'
const MAYBE_PAID = '暂时无法确认配送费是否已支付。如已支付，请勿重复发货。'
/** If one of these fields changes, the order has another delivery. */
const DELIVERY = [
  ...(['orderState', 'logisticStyle', 'expressId', 'expressNumber'] as const),
  ...(['deliverName', 'deliverMobile', 'name', 'telPhone'] as const),
]

export function useDelivery() {
  const page = usePage()
  const { orderSn, orderState, from } = page.requireQuery('orderSn')
  const isShipped = Number(orderState) === state.SHIPPED
  const quietly = <Data>(load: () => Promise<Data>, immediate = true) =>
    useLoad(load, { immediate, report: sayNothing })

  const pickups = ref<OrderProduct[]>([])
  /** When the order first loaded. Its response corrects `serverNow()` if the phone's clock is wrong. */
  const openedAt = ref(0)
  const loadOrder = () => dataOf(mobileOrderInfoDetail({ orderSn }))
  const receiverOf = (record?: SellerOrder) =>
    hashOf([record?.receiverName, record?.receiverMobile, record?.receiverAreaInfo, record?.receiverAddress])
  /** Hash of the receiver that the seller has seen. A background reload may silently load another one. */
  let seenReceiver = ''
  /** Hash of the receiver that the unpaid courier was booked for. It survives a reload. */
  const bookedFor = memberNote<string>(`courierFor_${orderSn}`)
  const goesElsewhere = (record = order.data) => ![undefined, receiverOf(record)].includes(bookedFor.get())
  const order = useLoad(loadOrder, {
    fill(record) {
      seenReceiver = receiverOf(record)
      openedAt.value = serverNow()
      pickups.value = (record.orderProductList ?? []).map((line) => ({ ...line }))
    },
  })

  /** Booking number of the unpaid courier. A shipped order's `expressNumber` is its current delivery instead. */
  const courier = ref(isShipped ? undefined : page.query.expressNumber)
  // The order also knows bookings that the query lacks: newer ones, or one whose response was lost.
  watch(
    () => order.data?.expressNumber,
    (number) => {
      if (number && !isShipped) courier.value = number
    },
    { flush: 'sync' },
  )
  const pending = quietly(async () => {
    if (!courier.value) return null
    try {
      return (await dataOf(mobileOrderInfoGetLogisticsStyle({ orderNo: orderSn }), null))?.deliverAddress ?? null
    } catch (failure) {
      if (isRefusal(failure)) return null
      throw failure
    }
  })
  watch(courier, () => void pending.reload())
  /** The unpaid booking, which can be paid but not changed. Empty while it is unknown whether there is one. */
  const booking = computed(() => {
    if (!courier.value) return undefined
    return pending.data ?? (pending.loading || pending.failed ? {} : undefined)
  })
  const history = quietly(() => dataOf(mobileLogisticsDeliverHis({ orderSn }), null))
  const shop = quietly(() => dataOf(mobileStoreDetail()))
  const carriers = quietly(() => dataOf(mobileExpressList({ pageSize: 10000, expressState: 1 })))
  const cargoes = quietly(() => rowsOf(mobileFreightSpecList()))
  const supported = quietly(() => rowsOf(mobileSettingGetSupportLogisticsList()))

  const member = session.member as Sources['member']
  const given = computed(() =>
    mergeSources({
      order: order.data,
      isShipped,
      isBooked: !!pending.data,
      history: history.data,
      shop: shop.data,
      member,
      defaults: {
        cargoId: cargoes.data?.[0]?.id,
        pickUpAt: openedAt.value + PICK_UP_MS,
        arriveAt: (typed.pickUpAt ?? openedAt.value + PICK_UP_MS) + ARRIVE_MS - PICK_UP_MS,
      },
    }),
  )
  // The seller's input replaces the values from the backend, even if a field was emptied.
  const typed = reactive<DeliveryForm>({})
  const form: DeliveryForm = new Proxy(typed, {
    get: (own, key: keyof DeliveryForm) => (own[key] === undefined ? given.value[key] : own[key]),
    set: (own, key, value) => Reflect.set(own, key, value),
  })

  // The fee is not restored after a reload: the estimate beside it may be for another route.
  const isKept = ([key, value]: [string, unknown]) => key !== 'payAmount' && value !== undefined
  page.persistForm({
    get typed() {
      return Object.fromEntries(Object.entries(typed).filter(isKept))
    },
    set typed(kept) {
      Object.assign(typed, kept)
    },
  })
  useUnsavedWarning(() => !!typed.expressNumber && typed.expressNumber !== order.data?.expressNumber)

  const cargo = computed(() => cargoes.data?.find(({ id }) => id === form.cargoId))
  const receiverAddress = computed(() => {
    const { receiverAreaInfo, receiverAddress, logisticStyle } = order.data ?? {}
    const area = receiverAreaInfo ?? ''
    const address = receiverAddress ?? ''
    // If the buyer was told to pick up the goods, `receiverAreaInfo` may be the pick-up place.
    const isPickUp = isShipped && logisticStyle === 'pick_up_store'
    return isPickUp || address.startsWith(area) ? address : area + address
  })

  const fee = useFee(form, () => ({
    cargo: cargo.value,
    receiverAddress: receiverAddress.value,
    isWanted: form.style === 'platform' && !booking.value,
  }))

  function end(desk: Address, afterMs?: number) {
    bookedFor.set(undefined)
    return endAtList(
      page,
      from === 'spreader' ? { path: '/seller_spreader/index', query: { active: 1 } } : desk,
      afterMs,
    )
  }
  const pay = useCourierPay(async () => {
    if (!goesElsewhere()) toast('发货成功')
    else await modal({ title: '提示', content: PAID_ELSEWHERE, showCancel: false })
    return end('/seller_order/index', PAID_MS)
  }, lookWhereItGoes)
  const delivery = duplicateGuard('deliver', `${orderSn}_${orderState ?? ''}`, {
    records: { path: '/seller_order/detail', query: { orderSn } },
  })

  let isOver = false
  const leave = (afterMs?: number) =>
    end({ path: '/seller_order/index', query: { navCurrent: 1, orderState: order.data!.orderState } }, afterMs)

  /** Returns the booked courier that may be paid by now. The order may not show the payment yet. */
  const mayBePaid = () => (booking.value || pay.code.picture ? courier.value : undefined)
  /** A courier that was booked for a former address. */
  let misled: string | undefined

  /** Reloads the order. Returns whether its delivery or receiver has changed, so that the seller must check them. */
  async function isChanged() {
    const seen = order.data!
    const booked = mayBePaid()
    const now = (order.data = await loadOrder())
    const isElsewhere = receiverOf(now) !== seenReceiver || (!!booked && goesElsewhere())
    seenReceiver = receiverOf(now)
    if (isElsewhere) {
      pay.stop()
      // The code may have been scanned already, so this courier may still be paid.
      misled = booked ?? misled
      dropCourier()
      page.scrollTo(0)
    }
    // The order may now show this page's own booking (`booked`). That is no change.
    const isOther = isElsewhere || DELIVERY.some((key) => ![seen[key] ?? '', booked].includes(now[key] ?? ''))
    if (isOther) toast('发货信息已变化，请核对后再提交')
    return isOther
  }

  /** Checks for a new address until the code is paid. Skips an order sent meanwhile, whose address looks different. */
  async function lookWhereItGoes() {
    const now = await loadOrder().catch(sayNothing)
    if (now && now.orderState === order.data?.orderState && goesElsewhere(now) && courier.value) await isChanged()
  }

  /** Forgets the booked courier, so that another can be booked. The delivery style stays chosen. */
  function dropCourier() {
    typed.style = form.style
    courier.value = undefined
  }

  async function payCourier() {
    try {
      await pay.getPayTowCode(courier.value!)
    } catch (failure) {
      // The booking has expired: the seller books another courier. Some backends answer 500 then, also to `pending`.
      if (isRefusal(failure) || (pending.failed && failure instanceof Refusal)) dropCourier()
      throw failure
    }
  }

  const sendsAnew = async (content: string) =>
    (await modal({ title: '提示', content, cancelText: '暂不发货', confirmText: '仍要发货' })) &&
    !isOver &&
    !pay.isPaid.value

  const submitForm = useSubmit(async () => {
    if (pay.isPaid.value || isOver || hasJustCorrected()) return
    const readReceiver = seenReceiver
    if (booking.value && !pending.data) {
      // Ask for the booking first: a courier who has returned the parcel was paid, but has no booking any more.
      const waiting = await pending.getFresh().catch((failure) => {
        // Some backends answer 500 if the booking has expired. The payment check below decides then.
        if (failure instanceof Refusal) return {}
        throw failure
      })
      // The form for another courier appears only now, so the seller must fill it in first.
      if (waiting === undefined || (!waiting && form.style === 'platform')) return
    }
    const isCourier = form.style === 'platform'
    const booked = mayBePaid() ?? misled
    const isPaid = !!booked && (await pay.wasPaid(booked))
    if (isPaid !== false) {
      if (isPaid && pay.code.picture) return void pay.leave()
      // Paid from another page: only the seller knows whether the courier is on the way or has returned the parcel.
      if (await isChanged()) return
      const content = !isPaid ? MAYBE_PAID : goesElsewhere() ? PAID_ELSEWHERE : PAID_BEFORE
      if (!(await sendsAnew(content))) return
      misled = undefined
      // The form for another courier appears only now, so the seller must fill it in first.
      if (isPaid && isCourier && booking.value) return dropCourier()
      if (!isCourier) dropCourier()
    }
    const sender = form.region?.addressAll
    // `lookWhereItGoes` may have found a new address since the tap.
    if ((await isChanged()) || seenReceiver !== readReceiver) return
    if (isCourier && booking.value) return payCourier()
    if (isCourier && !(await fee.isSettled(sender))) return
    const draft = { form, order: order.data!, pickups: pickups.value, history: history.data, cargo: cargo.value }
    if (!passes(faultOf(draft))) return
    // The tracking page leads here only if no courier is on the way. A seller who has `booked` another courier on this
    // page has already agreed to replace the former one.
    const replacesCourier =
      from !== 'tracking' &&
      !booked &&
      draft.order.orderState === state.SHIPPED &&
      draft.order.logisticStyle === 'platform'
    if (replacesCourier && (!(await sendsAnew(SENT_BY_COURIER)) || (await isChanged()))) return
    const body = bodyOf(draft)
    if (isCourier) bookedFor.set(seenReceiver)
    const answer = await delivery.send(() => accepted(mobileLogisticsDeliver(body)))
    if (isCourier) {
      misled = undefined
      courier.value = (await dataOf(answer)).logisticsOrderNo
      return payCourier()
    }
    pay.stop()
    toast(answer.msg)
    return leave(LEAVE_MS)
  })

  // The order was sent or closed elsewhere, or sent by a request whose response was lost.
  watch(
    () => order.data?.orderState,
    (now) => {
      if (now === undefined || now === state.PAID || (isShipped && now === state.SHIPPED) || pay.isPaid.value) return
      isOver = true
      toast(`订单已是“${order.data!.orderStateValue}”，无需再发货`)
      leave()
    },
  )

  return {
    order,
    form,
    pickups,
    receiverAddress,
    booking,
    cargo,
    cargoes,
    fee,
    code: pay.code,
    submitForm,
    styles: computed(() => (order.data ? offeredStyles(supported.data ?? [], order.data) : [])),
    /** The carriers to choose from; `undefined` until they have loaded. */
    carriers: computed(
      () =>
        carriers.data &&
        (carriers.data.list ?? []).map(({ expressId, expressName }) => ({ value: expressId, label: expressName })),
    ),
  }
}
