import { ref, shallowRef } from 'vue'
import { giftGetGift, giftList, giftUpdateAddress, type NotServed, type ReceivedGift } from '@/api/business/front/gift'
import { memberAddressList, type OrderAddress } from '@/api/member/front/memberAddress'
import { firstAddress } from '@/features/checkout/choices'
import { router, usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { momentIn } from '@/utils/clock'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, isOutcomeUnknown, Refusal, reportFailure, rowsOf, sayNothing } from '@/utils/request'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'

const ADDRESS = memberStorage('addressId')
const NOT_SERVED = 267
const READ_MS = 1000
const EXCHANGED = 2
const RECEIVED = '/gift/lists?listTabIndex=1'

/** Whether the receiver has redeemed the gift (兑换). The gift's own record does not say so. */
const isExchanged = async (orderSn: string) =>
  (await rowsOf(giftList({ current: 1, state: EXCHANGED }))).some((row) => row.orderSn === orderSn)

/**
 * Opens the list of received gifts. Do not go back to an open list instead, even if its address is the same: the member
 * may have chosen another filter there, which would hide this gift.
 */
const openReceived = (filter = '') => router.redirect(`${RECEIVED}${filter}`)
const openExchanged = () => openReceived(`&state=${EXCHANGED}`)

/** State of the page on which the receiver of a gift chooses the delivery address (兑换). */
export function useGiftExchange(orderGiftId: string) {
  const page = usePage()
  const orderAddress = shallowRef<OrderAddress | null>()
  const hiddenAdress = ref(true)
  const isNotServed = ref(false)
  const forbidProvinceInfoList = shallowRef<NotServed['forbidProvinceInfo']>([])

  const gift = useLoad(async () => {
    const record = await dataOf(giftGetGift({ orderGiftId }))
    // Without time left, the gift has expired, or this member has already redeemed it.
    if (!record.remainExchangeTime && (await isExchanged(record.orderSn).catch(sayNothing))) {
      toast('礼品已兑换')
      page.leave(openExchanged, 0)
    }
    return { ...record, until: momentIn(record.remainExchangeTime) }
  })
  /** Reloads each time the page is shown, because the address may have been edited or deleted on another page. */
  useLoad(() => rowsOf(memberAddressList()), {
    onShow: true,
    onLoad: (all) =>
      (orderAddress.value = firstAddress(all, orderAddress.value?.addressId ?? storage.get<Id>(ADDRESS))),
  })

  const pickAddress = () =>
    router.navigate({
      path: '/expackage/address/list',
      query: { source: 1, sourceId: orderAddress.value?.addressId ?? '' },
    })

  function changeAddress(address: OrderAddress) {
    orderAddress.value = address
    storage.set(ADDRESS, address.addressId)
  }

  function report(failure: unknown) {
    if (!(failure instanceof Refusal) || Number(failure.code) !== NOT_SERVED) return reportFailure(failure)
    const places = (failure.answer?.data as NotServed | null)?.forbidProvinceInfo
    if (places) forbidProvinceInfoList.value = places
    isNotServed.value = true
  }

  const submitOrder = useSubmit(
    async ({ giftId, orderSn }: ReceivedGift) => {
      const addressId = orderAddress.value?.addressId
      if (!addressId) return toast('请设置收货地址')
      const showAddress = hiddenAdress.value ? 0 : 1
      const sent = { giftId, addressId, orderSn, showAddress } as const
      const exchange = duplicateGuard('giftExchange', orderSn, { arrived: () => isExchanged(orderSn) })
      try {
        toast((await exchange.send(() => accepted(giftUpdateAddress(sent)), sent))?.msg ?? '礼品已兑换')
        return page.leave(openExchanged, READ_MS)
      } catch (failure) {
        if (!isOutcomeUnknown(failure)) throw failure
        toast('网络不给力，请查看礼品是否已兑换', { duration: 2000 })
        return page.leave(() => openReceived())
      }
    },
    { report },
  )

  return {
    gift,
    orderAddress,
    hiddenAdress,
    isNotServed,
    forbidProvinceInfoList,
    pickAddress,
    changeAddress,
    submitOrder,
  }
}
