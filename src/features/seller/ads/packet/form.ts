/*
 * Holds the red packet form's whole path: a blank form or one filled from a record, the resets on
 * a type change, the checks, and the body to send. Typed values stay strings until bodyOf converts
 * them, which assumes validateForm has passed. The packet type decides which half of the fields
 * counts, and packetsOf and winnersOf give the checks and the body the same numbers.
 */
import type { AdBody, SellerAd } from '@/api/promotion/seller/adLottery'
import { firstMessage } from '@/utils/checks'
import { toYuan } from '@/utils/money'
import type { Id } from '@/utils/types'
import { figuresOf, formatAmountOnBlur, onlyOneText, tooLowText } from './cash'
import { buildEchoTimeStr, buildTimeStr, expandTimeStrDays } from './days'
import { calcProductTotalAmount, NO_GOODS, productOf } from './goods'

export const [CASH, GOODS] = [1, 2]
export const RANDOM_SHARES = 2
export const OWN_COUNT = 2

/** Returns an empty form. Choices are numbers, typed values are strings. */
export const blankForm = () => ({
  fairId: '' as Id,
  fairName: '',
  timeStr: '',
  coverImage: '',
  videoUrl: '',
  adName: '',
  description: '',
  lotteryRequiredPeople: '',
  redPacketType: CASH,
  cashAmount: '',
  cashPacketCount: '',
  cashAmountMinimum: '',
  cashAmountMaximum: '',
  winnerCountType: 1,
  winnerCount: '',
  lotteryRule: 1,
  allocationRule: 1,
  usageRule: 1,
  applicableProductType: 1,
  goods: NO_GOODS,
  productQuantity: '',
  usageTimeType: 1,
  usageStartTime: '00:00:00',
  usageEndTime: '23:59:59',
  validitySeconds: '',
})
export type PacketForm = ReturnType<typeof blankForm>

/**
 * Walks the fields of blankForm, so a field added there is read from the record too. The fields
 * listed in the return then replace the generic conversion where it does not suit.
 */
export function formOf(record: SellerAd): PacketForm {
  const taken = Object.entries(blankForm()).map(([field, first]) => {
    const value = record[field as keyof SellerAd]
    if (value == null) return [field, first]
    // The type of the blank value decides the conversion. A choice that is 0 or not a number falls
    // back to its default, while a typed 0 becomes "0".
    return [field, typeof first === 'number' ? Number(value) || first : String(value)]
  })
  const form = Object.fromEntries(taken) as PacketForm
  // Limits left in a record with equal shares are cleared, because they mean nothing there.
  const bound = (text: string) => (form.allocationRule === RANDOM_SHARES ? formatAmountOnBlur(text) : '')
  const { goodsId = '', productId = '', goodsName = '' } = record
  return {
    ...form,
    fairId: record.fairId ?? '',
    timeStr: buildEchoTimeStr(record),
    winnerCount: form.winnerCountType === OWN_COUNT ? form.winnerCount : '',
    cashAmount: formatAmountOnBlur(form.cashAmount),
    cashAmountMinimum: bound(form.cashAmountMinimum),
    cashAmountMaximum: bound(form.cashAmountMaximum),
    goods: form.redPacketType === GOODS ? { ...NO_GOODS, goodsId, productId, goodsName } : NO_GOODS,
  }
}

/** Returns the fields to change when the user switches to this type of red packet. */
export function onRedPacketTypeChange(redPacketType: number): Partial<PacketForm> {
  // Winner and packet counts are cleared in both directions, since they were entered for the other
  // type.
  const both = { redPacketType, winnerCount: '', winnerCountType: 1, cashPacketCount: '' }
  // The allocation rule survives a switch to cash; a switch to goods resets it to 1 and empties
  // the limits.
  if (redPacketType === CASH) return { ...both, goods: NO_GOODS, productQuantity: '' }
  return {
    ...both,
    cashAmount: '',
    allocationRule: 1,
    cashAmountMinimum: '',
    cashAmountMaximum: '',
    applicableProductType: 1,
  }
}

const isPositive = (text: string) => Number(text) > 0
/**
 * Rejects empty text, which converts to 0, and fractions such as 2.5.
 */
const isCount = (value: string | number) => Number(value) > 0 && Number.isInteger(Number(value))
/**
 * Goods have no packet count of their own: each unit of the quantity is one packet.
 */
const packetsOf = (form: PacketForm) =>
  Number(form.redPacketType === CASH ? form.cashPacketCount : form.productQuantity) || 0
/**
 * Unless the seller sets an own count, there are as many winners as packets.
 */
const winnersOf = (form: PacketForm) =>
  form.winnerCountType === OWN_COUNT ? Number(form.winnerCount) || 0 : packetsOf(form)

/**
 * Checks in cents that the total can be split within the limits. For 10 yuan in 3 packets from 2
 * to 5 yuan, 1000 lies between 600 and 1500. After one packet of 500, the remaining 500 covers
 * 2×200; after one of 200, the remaining 800 fits into 2×500. The first failure wins, so the
 * missing and invalid entries must come before the arithmetic.
 */
function boundsMessage(form: PacketForm) {
  const { total, count, low, high } = figuresOf(form)
  const times = (each: number) => `${toYuan(count * each)}元（${count}×${toYuan(each)}）`
  return firstMessage(
    !form.cashAmountMinimum && '请输入单包最低下限金额',
    !form.cashAmountMaximum && '请输入单包最高上限金额',
    !(isPositive(form.cashAmountMinimum) && isPositive(form.cashAmountMaximum)) && '请输入有效的红包金额',
    Number(form.cashAmountMinimum) < 0.01 && '单包不得低于0.01元',
    low > high && '最低可获得金额不能高于最高可获得金额',
    total < count * low && `总金额不得低于${times(low)}`,
    total > count * high && `总金额不得超过${times(high)}，请调高最高金额`,
    count === 1 && (low !== total || high !== total) && onlyOneText(total),
    total - high < (count - 1) * low && `最高金额过高，剩余金额不足${count - 1}个红包最低${toYuan(low)}元`,
    total - low > (count - 1) * high && tooLowText(count, high),
  )
}

/**
 * The last check needs one cent per packet: 0.05 yuan cannot fill 6 packets. It also covers equal
 * shares, which skip boundsMessage.
 */
const cashMessage = (form: PacketForm) =>
  firstMessage(
    !isPositive(form.cashAmount) && '请输入红包金额',
    !isCount(form.cashPacketCount) && '请输入红包个数',
    form.allocationRule === RANDOM_SHARES && boundsMessage(form),
    figuresOf(form).total < packetsOf(form) && '单包不得低于0.01元',
  )

/**
 * The second check applies only when a product list is present; there, values that match no
 * product leave productOf undefined.
 */
const goodsMessage = ({ goods, productQuantity }: PacketForm) =>
  firstMessage(
    !goods.goodsId && '请选择商品',
    goods.goodsSpecList.length > 0 && !productOf(goods) && '请选择商品规格',
    !isCount(productQuantity) && '请输入当前规格参与红包活动的数量（正整数）',
    !calcProductTotalAmount(goods, productQuantity) && '商品单价或商品个数有误，无法计算总金额',
  )

/** Returns the message of the first failed check. */
export const validateForm = (form: PacketForm) =>
  firstMessage(
    !(form.fairId && form.fairName) && '请选择活动发布镇墟',
    !form.timeStr && '请选择活动时间',
    !form.coverImage && '请上传探店红包封面',
    !form.videoUrl && '请上传探店红包视频',
    form.redPacketType === CASH ? cashMessage(form) : goodsMessage(form),
    !(form.usageStartTime && form.usageEndTime) && '请选择红包使用时间',
    form.usageStartTime >= form.usageEndTime && '使用开始时间必须早于结束时间',
    !isCount(winnersOf(form)) && '请输入中奖人个数',
    !isCount(form.lotteryRequiredPeople) && '请填写满多少人开奖',
    Number(form.lotteryRequiredPeople) < winnersOf(form) && '开奖人数需大于等于中奖人个数',
    winnersOf(form) > packetsOf(form) && `中奖人数不得大于${form.redPacketType === CASH ? '现金' : '商品'}红包个数`,
    !form.description.trim() && '请输入活动说明',
    !isCount(form.validitySeconds) && '请输入红包有效期（正整数小时）',
  )

/** The record that the form edits; a new activity has none. `psn` is the number of an audit record. */
export interface Origin {
  record?: SellerAd
  /**
   * Takes precedence over the record's id when the body is built.
   */
  psn?: string
}

/** Whether the days can be changed. They are fixed once the activity exists. */
export const isTimeEditable = ({ record, psn }: Origin) => !record || (!!psn && !(Number(record.adLotteryId) > 0))

/**
 * Returns only the fields of the chosen type, so values of the other type are not sent.
 */
function prizeOf(form: PacketForm): AdBody {
  if (form.redPacketType === CASH) {
    const bounds = {
      cashAmountMinimum: Number(form.cashAmountMinimum),
      cashAmountMaximum: Number(form.cashAmountMaximum),
    }
    return {
      cashAmount: Number(form.cashAmount),
      cashPacketCount: packetsOf(form),
      applicableProductType: form.applicableProductType,
      ...(form.allocationRule === RANDOM_SHARES && bounds),
    }
  }
  // Undefined when no product list is loaded; the price then comes from the goods, and no product
  // or spec ids are sent.
  const product = productOf(form.goods)
  return {
    goodsId: form.goods.goodsId,
    productQuantity: packetsOf(form),
    productTotalAmount: Number(calcProductTotalAmount(form.goods, form.productQuantity)),
    productPrice: Number(product ? product.productPrice : form.goods.goodsPrice) || 0,
    ...(product && { productId: product.productId ?? '', specValueIds: product.specValueIds ?? '' }),
  }
}

/**
 * Editable days are expanded and rebuilt, which sorts and merges them: `2024-05-02,2024-05-01`
 * becomes `2024-05-01~2024-05-02`. Fixed days go back as the record has them. The closing spread
 * adds `psn`, or else the record's id, or nothing for a new activity; useAudit chooses between
 * update and save by these fields.
 */
export function bodyOf(form: PacketForm, origin: Origin): AdBody {
  const { record, psn } = origin
  const { fairId, fairName, coverImage, videoUrl, description, redPacketType, lotteryRule, allocationRule } = form
  const { usageRule, usageTimeType, usageStartTime, usageEndTime, winnerCountType } = form
  return {
    ...{ fairId, fairName, coverImage, videoUrl, description, redPacketType, lotteryRule, allocationRule },
    ...{ usageRule, usageTimeType, usageStartTime, usageEndTime, winnerCountType },
    timeStr: isTimeEditable(origin) ? buildTimeStr(expandTimeStrDays(form.timeStr)) : record?.timeStr || form.timeStr,
    // The form has no field for the name. A new activity sends a space instead.
    adName: form.adName || ' ',
    lotteryRequiredPeople: Number(form.lotteryRequiredPeople),
    validitySeconds: Number(form.validitySeconds),
    winnerCount: winnersOf(form),
    ...prizeOf(form),
    ...(psn ? { psn } : record && { id: record.id }),
  }
}
