import type { BuyerOrder, OrderInvoice } from '@/api/business/front/orderInfo'
import type { ConfirmRecord, OrderPacket, ReserveField, StoreGroup } from '@/api/business/front/orderOperate'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import type { MemberInvoice } from '@/api/member/front/memberInvoice'
import type { Id } from '@/utils/types'
import { isBalance, packet, platformCoupon, shopCoupon, type Choices, type Order } from './order'

const ONE_AT_LEAST = '此商品至少需要购买 1 份'

const byShop = <T>(groups: StoreGroup[], read: (group: StoreGroup) => T | undefined): Record<Id, T> =>
  Object.fromEntries(groups.map((group) => [group.storeId, read(group)]).filter(([, value]) => value !== undefined))

/** A packet of several names all of them. */
const idsOf = (packets: OrderPacket[]) =>
  packets
    .filter((one) => one.checked)
    .flatMap(({ redPacketType, redPacketIds, redPacketId }) =>
      redPacketType !== packet.GOODS && redPacketIds?.length ? redPacketIds : (redPacketId ?? []),
    )

/** The choices as the backend has taken them: the coupons and red packets that its answer marks. */
export const takenBy = (choices: Choices, answer: ConfirmRecord): Choices => ({
  ...choices,
  platformCouponCode: platformCoupon(answer)?.couponCode ?? '',
  storeCouponCode: byShop(answer.storeGroupList, (group) => shopCoupon(group).coupon?.couponCode ?? ''),
  redPacketIdList: byShop(answer.storeGroupList, ({ redPacketList }) =>
    redPacketList?.length ? idsOf(redPacketList) : undefined,
  ),
})

/** What was filled in before a reload stays with its field. */
const fieldsToFill = ({ reserveNameList }: ConfirmRecord, before: ReserveField[]) =>
  (reserveNameList ?? []).map((field) => {
    const same = before.find(
      ({ reserveNameId, reserveName }) => reserveNameId === field.reserveNameId && reserveName === field.reserveName,
    )
    return { ...field, reserveValue: same?.reserveValue ?? '' }
  })

/** What the first answer brings along: its fields to fill in, and the notes that were kept for its shops. */
export const firstChoices = (order: Order, answer: ConfirmRecord, notes: Choices['remark']): Partial<Choices> => ({
  virtualPre: isBalance(order) ? (answer.orderReserveList ?? []) : fieldsToFill(answer, order.choices.virtualPre),
  remark: byShop(answer.storeGroupList, ({ storeId }) => notes[storeId] ?? ''),
})

/** The address of the last order, else the default one or the only one. */
export function firstAddress(list: OrderAddress[], addressId?: Id) {
  const isWanted = (address: OrderAddress) =>
    addressId ? String(address.addressId) === String(addressId) : Number(address.isDefault) === 1 || list.length === 1
  return list.find(isWanted) ?? null
}

/** Where an order goes, as the member's address; null when he has no such address any more and must choose one. */
export function addressOf(order: Partial<BuyerOrder>, list: OrderAddress[]): OrderAddress | null | undefined {
  const { receiverName: memberName, receiverMobile: telMobile, receiverAreaInfo, receiverAddress } = order
  if (!memberName) return undefined
  const place = { memberName, telMobile, addressAll: receiverAreaInfo, detailAddress: receiverAddress }
  const isSame = (one: OrderAddress) =>
    Object.entries(place).every(([key, text]) => one[key as keyof typeof place] === text)
  return list.find(isSame) ?? null
}

/**
 * An order names its invoice's title but no id: what is sent on is the member's own one of that name. Where a company
 * has one of each type, only the member knows which.
 */
export function invoiceOf({ invoiceTitle: title, invoiceContent }: OrderInvoice, list: MemberInvoice[]) {
  const own = list.filter(({ invoiceTitle, companyName }) => [invoiceTitle, companyName].includes(title))
  if (new Set(own.map(({ invoiceType }) => Number(invoiceType))).size !== 1) return undefined
  const invoice_content = ['2', '商品类别'].includes(String(invoiceContent)) ? '2' : '1'
  return { invoice_info: `${title} `, invoice_content, invoiceId: own[0].invoiceId }
}

/** Chooses a coupon, or gives back the chosen one. */
export const toggleShopCoupon = ({ storeCouponCode }: Choices, storeId: Id, code: string): Partial<Choices> =>
  storeCouponCode[storeId] === code
    ? { storeCouponCode: { ...storeCouponCode, [storeId]: '' }, isAutoCheckCoupon: 0 }
    : { storeCouponCode: { ...storeCouponCode, [storeId]: code } }

export const togglePlatformCoupon = ({ platformCouponCode }: Choices, code: string): Partial<Choices> =>
  platformCouponCode === code ? { platformCouponCode: '', isAutoCheckCoupon: 0 } : { platformCouponCode: code }

type Change = Partial<Choices> | string

/** One piece more or less; a text says why not. Where more are bought the backend picks the red packets anew. */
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

/** Coins and cash are chosen in one list, goods packets in another. */
export const packetList = (group: StoreGroup, isGoods: boolean) =>
  isGoods ? packetsOf(group, packet.GOODS) : packetsOf(group, packet.COIN, packet.CASH)

/** Ticks or unticks a packet; a text says why not. */
export function tickPacket(packets: OrderPacket[], at: number): OrderPacket[] | string {
  const next = packets.map((one, n) => (n === at ? { ...one, checked: !one.checked } : one))
  return next[at].redPacketType === packet.GOODS && !next.some((one) => one.checked) ? ONE_AT_LEAST : next
}

/** Takes over the ticks of one list. Each goods packet pays one piece. */
export function takePackets({ redPacketIdList }: Choices, group: StoreGroup, packets: OrderPacket[]): Partial<Choices> {
  const isGoods = packets[0]?.redPacketType === packet.GOODS
  const others = packetList(group, !isGoods)
  const all = isGoods ? [...others, ...packets] : [...packets, ...others]
  return {
    redPacketIdList: { ...redPacketIdList, [group.storeId]: idsOf(all) },
    ...(isGoods && { numbers: packets.filter((one) => one.checked).length }),
  }
}
