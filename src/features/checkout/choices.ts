import type { BuyerOrder, OrderInvoice } from '@/api/business/front/orderInfo'
import type { ConfirmRecord, OrderPacket, ReserveField, StoreGroup } from '@/api/business/front/orderOperate'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import type { MemberInvoice } from '@/api/member/front/memberInvoice'
import type { Id } from '@/utils/types'
import { isBalance, packet, platformCoupon, shopCoupon, type Choices, type Order } from './order'

const ONE_AT_LEAST = '此商品至少需要购买 1 份'

const byShop = <T>(groups: StoreGroup[], read: (group: StoreGroup) => T | undefined): Record<Id, T> =>
  Object.fromEntries(groups.map((group) => [group.storeId, read(group)]).filter(([, value]) => value !== undefined))

/** Returns the ids of the ticked red packets. One row can stand for several packets. */
const idsOf = (packets: OrderPacket[]) =>
  packets
    .filter((one) => one.checked)
    .flatMap(({ redPacketType, redPacketIds, redPacketId }) =>
      redPacketType !== packet.GOODS && redPacketIds?.length ? redPacketIds : (redPacketId ?? []),
    )

/** Returns the choices with the coupons and red packets that the backend has applied. */
export const takenBy = (choices: Choices, answer: ConfirmRecord): Choices => ({
  ...choices,
  platformCouponCode: platformCoupon(answer)?.couponCode ?? '',
  storeCouponCode: byShop(answer.storeGroupList, (group) => shopCoupon(group).coupon?.couponCode ?? ''),
  redPacketIdList: byShop(answer.storeGroupList, ({ redPacketList }) =>
    redPacketList?.length ? idsOf(redPacketList) : undefined,
  ),
})

/** Returns the fields that the seller defined, with the buyer's input from before a reload. */
const fieldsToFill = ({ reserveNameList }: ConfirmRecord, before: ReserveField[]) =>
  (reserveNameList ?? []).map((field) => {
    const same = before.find(
      ({ reserveNameId, reserveName }) => reserveNameId === field.reserveNameId && reserveName === field.reserveName,
    )
    return { ...field, reserveValue: same?.reserveValue ?? '' }
  })

/** Returns the choices that depend on the first response: the fields that the seller defined, and stored notes. */
export const firstChoices = (order: Order, answer: ConfirmRecord, notes: Choices['remark']): Partial<Choices> => ({
  virtualPre: isBalance(order) ? (answer.orderReserveList ?? []) : fieldsToFill(answer, order.choices.virtualPre),
  remark: byShop(answer.storeGroupList, ({ storeId }) => notes[storeId] ?? ''),
})

/** Returns the address with this id. Without an id: the default address, or the only one. */
export function firstAddress(list: OrderAddress[], addressId?: Id) {
  const isWanted = (address: OrderAddress) =>
    addressId ? String(address.addressId) === String(addressId) : Number(address.isDefault) === 1 || list.length === 1
  return list.find(isWanted) ?? null
}

/** Finds an order's address in the member's list. Null: it is no longer there. Undefined: the order has no address. */
export function addressOf(order: Partial<BuyerOrder>, list: OrderAddress[]): OrderAddress | null | undefined {
  const { receiverName: memberName, receiverMobile: telMobile, receiverAreaInfo, receiverAddress } = order
  if (!memberName) return undefined
  const place = { memberName, telMobile, addressAll: receiverAreaInfo, detailAddress: receiverAddress }
  const isSame = (one: OrderAddress) =>
    Object.entries(place).every(([key, text]) => one[key as keyof typeof place] === text)
  return list.find(isSame) ?? null
}

/** Finds the member's invoice by the title in an order. Undefined if none matches, or several of different types. */
export function invoiceOf({ invoiceTitle: title, invoiceContent }: OrderInvoice, list: MemberInvoice[]) {
  const own = list.filter(({ invoiceTitle, companyName }) => [invoiceTitle, companyName].includes(title))
  if (new Set(own.map(({ invoiceType }) => Number(invoiceType))).size !== 1) return undefined
  const invoice_content = ['2', '商品类别'].includes(String(invoiceContent)) ? '2' : '1'
  return { invoice_info: `${title} `, invoice_content, invoiceId: own[0].invoiceId }
}

/** Selects a shop coupon, or removes it if it is already selected. */
export const toggleShopCoupon = ({ storeCouponCode }: Choices, storeId: Id, code: string): Partial<Choices> =>
  storeCouponCode[storeId] === code
    ? { storeCouponCode: { ...storeCouponCode, [storeId]: '' }, isAutoCheckCoupon: 0 }
    : { storeCouponCode: { ...storeCouponCode, [storeId]: code } }

export const togglePlatformCoupon = ({ platformCouponCode }: Choices, code: string): Partial<Choices> =>
  platformCouponCode === code ? { platformCouponCode: '', isAutoCheckCoupon: 0 } : { platformCouponCode: code }

type Change = Partial<Choices> | string

/** Adds or removes one piece, or returns why it cannot. After adding, the backend selects the red packets again. */
export function changeCount(
  { numbers }: Choices,
  { redPacketMaxQuantity: most = 0 }: StoreGroup,
  step: 1 | -1,
): Change {
  if (step < 0) return numbers > 1 ? { numbers: numbers - 1 } : ONE_AT_LEAST
  return most > 0 && numbers >= most ? '已是当前最大可用数量' : { numbers: numbers + 1, redPacketIdList: {} }
}

export const packetsOf = ({ redPacketList }: StoreGroup, ...kinds: number[]) =>
  kinds.flatMap((kind) => redPacketList?.filter((one) => one.redPacketType === kind) ?? [])

/** Returns the rows of one of the two lists: red packets for goods, or coins and cash. */
export const packetList = (group: StoreGroup, isGoods: boolean) =>
  isGoods ? packetsOf(group, packet.GOODS) : packetsOf(group, packet.COIN, packet.CASH)

/** Ticks or unticks a red packet, or returns why that is not possible. */
export function tickPacket(packets: OrderPacket[], at: number): OrderPacket[] | string {
  const next = packets.map((one, n) => (n === at ? { ...one, checked: !one.checked } : one))
  return next[at].redPacketType === packet.GOODS && !next.some((one) => one.checked) ? ONE_AT_LEAST : next
}

/** Applies the ticks of one list. A red packet for goods pays for one piece, so their number is the quantity. */
export function takePackets({ redPacketIdList }: Choices, group: StoreGroup, packets: OrderPacket[]): Partial<Choices> {
  const isGoods = packets[0]?.redPacketType === packet.GOODS
  const others = packetList(group, !isGoods)
  const all = isGoods ? [...others, ...packets] : [...packets, ...others]
  return {
    redPacketIdList: { ...redPacketIdList, [group.storeId]: idsOf(all) },
    ...(isGoods && { numbers: packets.filter((one) => one.checked).length }),
  }
}
