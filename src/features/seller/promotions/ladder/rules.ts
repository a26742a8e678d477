/*
 * Holds the state and rules of the ladder-group form, in which a later ladder may not cost more
 * than the one before. Entry `at` of `step` and entry `at` of each SKU's `stepPrice` describe the
 * same ladder, so `setGoods`, `addStep` and `delStep` change the form in place and keep these
 * arrays equally long. `readLadder` fills the form from a stored record, `ladderMessage` finds the
 * first fault, and `ladderBody` spreads the values over the numbered price fields of the request.
 */
import type { ActivityGoods, Sku } from '@/api/promotion/seller/activity'
import type { LadderBody, LadderDetail, LadderPrices } from '@/api/promotion/seller/ladder'
import { firstMessage, isBlank } from '@/utils/checks'
import type { Id } from '@/utils/types'
import { keptPeriod, NUMERALS, specOf, textOf } from '../rules'

/**
 * Tied to the fields `ladderPrice1` to `ladderPrice3`: the prices of a fourth ladder would not be
 * read or sent.
 */
export const MAX_LADDERS = 3
/**
 * Any other `discountType` is treated as a discount.
 */
export const BY_PRICE = 1

/** `stepPrice` has one price or discount for each ladder (阶梯). */
type LadderSku = Sku & { isJoin: boolean; stepPrice: string[] }

/**
 * Returns new arrays on each call, because the functions below change them in place.
 */
export const blankLadder = () => ({
  groupName: '',
  period: [] as string[],
  labelId: null as Id | null,
  balanceTime: '',
  buyLimitNum: '',
  isRefundDeposit: 1,
  discountType: BY_PRICE,
  /** The deposit (定金). */
  dinjin: '',
  goods: undefined as ActivityGoods | undefined,
  /** The number of people for each ladder. */
  step: [''],
  productList: [] as LadderSku[],
})
export type LadderForm = ReturnType<typeof blankLadder>

/**
 * Blank prices are removed, so later ones move up: '40', '' and '30' give ['40', '30'].
 */
export const ladderValues = ({ ladderPrice1, ladderPrice2, ladderPrice3 }: LadderPrices) =>
  [ladderPrice1, ladderPrice2, ladderPrice3].filter((value) => !isBlank(value)).map(textOf)

/**
 * `ruleList` alone decides the number of ladders; each SKU's prices are cut or padded with '' to
 * that length. Stored SKUs count as switched on.
 */
export function readLadder({ goodsInfo, ruleList, ...stored }: LadderDetail): LadderForm {
  const step = ruleList?.length ? ruleList.map(({ joinGroupNum }) => textOf(joinGroupNum)) : ['']
  return {
    groupName: textOf(stored.groupName),
    period: keptPeriod([stored.startTime, stored.endTime]),
    labelId: stored.labelId,
    balanceTime: textOf(stored.balanceTime),
    buyLimitNum: textOf(stored.buyLimitNum),
    isRefundDeposit: Number(stored.isRefundDeposit ?? 1),
    discountType: Number(stored.discountType ?? BY_PRICE),
    dinjin: textOf(goodsInfo?.advanceDeposit),
    goods: goodsInfo ?? undefined,
    step,
    productList: (goodsInfo?.productList ?? []).map((sku) => ({
      ...sku,
      isJoin: true,
      stepPrice: step.map((_, at) => ladderValues(sku)[at] ?? ''),
    })),
  }
}

/** Puts a goods into the form. If it is already there, only its missing SKUs are added, switched off. */
export function setGoods(form: LadderForm, goods: ActivityGoods) {
  // Ids are compared as text, so 9 and '9' are the same goods. An empty form compares as
  // 'undefined', which makes the goods new.
  const isNew = String(goods.goodsId) !== String(form.goods?.goodsId)
  if (isNew) Object.assign(form, { goods, step: [''], productList: [] })
  // An empty `productList` also falls back to the other list, and without either there are no SKUs
  // to add.
  const skus = goods.productList?.length ? goods.productList : (goods.seckillProductVOList ?? [])
  const missing = skus.filter((sku) => !form.productList.some(({ productId }) => productId === sku.productId))
  // Runs after the reset above, so that each added SKU gets one empty value for each current
  // ladder.
  form.productList.push(...missing.map((sku) => ({ ...sku, isJoin: isNew, stepPrice: form.step.map(() => '') })))
}

/**
 * Returns the form's own arrays, not copies, so that a push or splice reaches the form. SKUs that
 * are switched off are included, or their columns would fall out of step.
 */
const columnsOf = ({ step, productList }: LadderForm) => [step, ...productList.map(({ stepPrice }) => stepPrice)]

export function addStep(form: LadderForm) {
  if (form.step.length < MAX_LADDERS) for (const values of columnsOf(form)) values.push('')
}

export function delStep(form: LadderForm, at: number) {
  for (const values of columnsOf(form)) values.splice(at, 1)
}

/*
 * `peopleBlur` and `priceBlur` compare a ladder with the one before it, when a field is left and again on saving.
 * They only return a message and change nothing: either of the two values may be the wrong one.
 */

const isAbove = (one: string, other: string) => !isBlank(one) && !isBlank(other) && Number(one) > Number(other)

/**
 * For the first ladder, `step[-1]` is undefined, so the comparison cannot hold and no message
 * results.
 */
export const peopleBlur = (step: string[], left: number) =>
  isAbove(step[left - 1], step[left]) ? `第${NUMERALS[left]}阶梯参团人数不能少于第${NUMERALS[left - 1]}阶梯` : undefined

/** Also compares discounts: 9折 is a higher price than 8折. */
export const priceBlur = (sku: LadderSku, left: number, valueName: string) =>
  isAbove(sku.stepPrice[left], sku.stepPrice[left - 1])
    ? `SKU规格为“${specOf(sku)}”的第${NUMERALS[left]}${valueName}不能高于第${NUMERALS[left - 1]}阶梯`
    : undefined

/** Clears the values when their type changes: 9折 must not become ¥9. */
export function emptyValues({ productList }: LadderForm) {
  for (const { stepPrice } of productList) stepPrice.fill('')
}

export function ladderMessage({ period, goods, step, productList, discountType, dinjin }: LadderForm) {
  const byPrice = discountType === BY_PRICE
  const valueName = byPrice ? '阶梯价格' : '阶梯折扣'
  const joined = productList.filter(({ isJoin }) => isJoin)
  // A discount is worked out to two decimals: 8.5 on 50.00 gives round(4250) / 100 = 42.5. With no
  // SKU joined the result is Infinity, but then the missing goods are reported anyway.
  const lowest = Math.min(
    ...joined.flatMap(({ productPrice, stepPrice }) =>
      stepPrice.map((value) => (byPrice ? Number(value) : Math.round(Number(productPrice) * Number(value) * 10) / 100)),
    ),
  )
  // The order decides which fault is reported. The deposit comes last, because `lowest` means
  // something only when each joined value is filled in and in range.
  return firstMessage(
    !period.length && '请选择活动时间',
    (!goods || !joined.length) && '请选择商品',
    ...step.map((people, at) => isBlank(people) && `请输入第${NUMERALS[at]}阶梯参团人数`),
    ...step.map((_, at) => peopleBlur(step, at)),
    ...joined.flatMap((sku) =>
      sku.stepPrice.map((value, at) =>
        isBlank(value) || (byPrice && !(Number(value) > 0))
          ? `请输入SKU规格为“${specOf(sku)}”的第${NUMERALS[at]}${valueName}`
          : !byPrice && !(Number(value) >= 1 && Number(value) <= 10) && '请填写1~10之间的数字',
      ),
    ),
    ...joined.flatMap((sku) => sku.stepPrice.map((_, at) => priceBlur(sku, at, valueName))),
    Number(dinjin) > lowest && `预付定金须小于最低优惠价，最低优惠价目前是：${lowest}元`,
  )
}

/**
 * `goods` is taken out under the name `_` so that `...terms` does not send it. With two ladders,
 * `ladderPrice3` falls back to ''. The levels are numbered from 1 by position, so deleting a
 * ladder leaves no gap.
 */
export const ladderBody = ({ period, goods: _, dinjin, step, productList, ...terms }: LadderForm): LadderBody => ({
  ...terms,
  startTime: period[0],
  endTime: period[1],
  productList: productList
    .filter(({ isJoin }) => isJoin)
    .map(({ productId, stepPrice: [ladderPrice1 = '', ladderPrice2 = '', ladderPrice3 = ''] }) => ({
      advanceDeposit: dinjin,
      ladderPrice1,
      ladderPrice2,
      ladderPrice3,
      productId,
    })),
  ruleList: step.map((joinGroupNum, at) => ({ joinGroupNum, ladderLevel: at + 1 })),
})
