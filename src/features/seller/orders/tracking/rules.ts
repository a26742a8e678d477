/*
 * Maps the delivery style and the numeric status of a parcel to what the tracking page shows: the
 * step titles with the active one, at most one button, and the rows about sender and receiver.
 * Statuses may arrive as strings, so both lookups convert them first.
 */
import type { DeliveryPackage } from '@/api/travel/seller/logistics'
import type { Fact } from '../facts'

const ARRIVED = 50
/**
 * The index of a group is the index of its title in `STEPS.platform`. The third group is empty
 * because every status not listed here counts as on the way: 45 is in no group and gives step 2.
 */
const COURIER_STEPS = [[10], [11, 20, 21, 22], [], [30, ARRIVED, 55, 60]]
const ON_THE_WAY = 2

const STEPS: Record<string, string[]> = {
  platform: ['已下单', '已接单', '配送中', '已签收'],
  seller_self: ['配送中', '已送达'],
  pick_up_store: ['待自提', '已自提'],
}

/**
 * An unknown style has no titles, and `active` then points at none, so callers must accept an
 * undefined title.
 */
export function stepsOf({ logisticStyle, logisticStatus }: DeliveryPackage, orderState?: string) {
  const titles = STEPS[logisticStyle] ?? []
  const status = Number(logisticStatus)
  // Order state 40 shows the last step whatever the parcel's status is.
  if (Number(orderState) === 40) return { titles, active: titles.length - 1 }
  // The other styles have two steps, so the comparison itself is the index: 50 gives 1, anything
  // else 0.
  if (logisticStyle !== 'platform') return { titles, active: Number(status === ARRIVED) }
  const step = COURIER_STEPS.findIndex((statuses) => statuses.includes(status))
  return { titles, active: step < 0 ? ON_THE_WAY : step }
}

export interface ParcelButton {
  text: string
  statuses: number[]
  action: 'cancel' | 'confirm' | 'deliver'
  question?: { title: string; content: string }
  /** The order's new state, which the toast shows after the backend's message. */
  told?: string
}

const BACK = '订单已回到“待发货”'

/**
 * No status is in two entries, so the order of the entries does not matter. Keep it so when adding
 * one, because `buttonOf` takes the first match.
 */
const BUTTONS: ParcelButton[] = [
  {
    text: '取消订单',
    statuses: [10],
    action: 'cancel',
    question: { title: '确认重新发货', content: '取消配送订单后需要重新发货' },
    told: BACK,
  },
  { text: '重新下单', statuses: [31, 32, 33], action: 'deliver' },
  { text: '重新发布', statuses: [70], action: 'deliver' },
  {
    text: '确认送达',
    statuses: [22, 23, 24, 30, 44, 46, 51, 52, 53],
    action: 'confirm',
    question: { title: '确认送达', content: '请您再次确认是否已收到货物' },
  },
  {
    text: '确认退回',
    statuses: [34, 35, 36, 43, 45, 47, 55, 56],
    action: 'confirm',
    question: { title: '确认退回', content: '请确认是否进行取货，收货后订单变为待发货状态，请重新进行发货操作。' },
    told: BACK,
  },
]

/**
 * Only a `platform` delivery can be cancelled; the other buttons depend on the status alone.
 * Status 10 with style `logistics` therefore has no button.
 */
export const buttonOf = ({ logisticStyle, logisticStatus }: DeliveryPackage) =>
  BUTTONS.find(
    ({ statuses, action }) =>
      statuses.includes(Number(logisticStatus)) && (action !== 'cancel' || logisticStyle === 'platform'),
  )

export const orderInfo = ({
  deliverInfo: from,
  receiverInfo: to,
  specificationsName,
  remark,
}: DeliveryPackage): Fact[] => [
  ['寄件人姓名', from?.name],
  ['寄件人电话', from?.telMobile],
  ['寄件人地址', from?.addressAll],
  ['详细地址', from?.detailAddress],
  ['收货人姓名', to?.name],
  ['收货人电话', to?.telMobile],
  ['收货人地址', (to?.addressAll ?? '') + (to?.detailAddress ?? '')],
  ['货物规格', specificationsName],
  ['配送金额', from?.payAmount],
  ['期望取货时间', from?.expectPickUpTime],
  ['期望送达时间', from?.expectArriveTime],
  ['备注', remark],
]
