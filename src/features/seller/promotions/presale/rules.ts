/*
 * Fills, corrects and checks the presale form and turns it into the request body. A form starts
 * from `blankPresale` or, for a stored presale, `readPresale`, and `pickedForPresale` turns goods
 * from the picker into the form's goods. `checkPresale` has to pass before `presaleBody` is used,
 * because the body is built without any checks. The check also writes corrections into the form's
 * own SKUs. Whether `type` equals `WITH_DEPOSIT` decides which fields are required and which are
 * sent.
 */
import type { ActivityGoods, Sku } from '@/api/promotion/seller/activity'
import type { PresellBody, PresellDetail, PresellPrices } from '@/api/promotion/seller/preSell'
import type { Clean } from '@/components/forms/cleaning'
import { firstMessage, isBlank } from '@/utils/checks'
import type { Amount, Id } from '@/utils/types'
import { isEarlier, keptPeriod, specOf, stockOf, switchedOn, TOAST_MS, type ChosenGoods } from '../rules'

export const WITH_DEPOSIT = 1
const LONG_TOAST_MS = 3000

type Terms = PresellPrices & { isSwitch: boolean }

/**
 * A period is either empty or `[start, end]`, which is why `checkPresale` only tests its length. A
 * label id of 0 counts as not chosen.
 */
export const blankPresale = (type: number) => ({
  type,
  presellName: '',
  presellLabelId: 0 as Id,
  presellLabelName: '',
  period: [] as string[],
  remainPeriod: [] as string[],
  deliverTime: '',
  buyLimit: '' as Amount | null,
  goodsList: [] as ChosenGoods<Terms>[],
})
export type PresaleForm = ReturnType<typeof blankPresale>

/**
 * `??` replaces only null and undefined, so a stored 0 stays 0 and is not shown as an empty field.
 */
const withTerms = (sku: Sku, kept?: Partial<PresellPrices>) => ({
  ...sku,
  presellPrice: kept?.presellPrice ?? '',
  firstMoney: kept?.firstMoney ?? '',
  firstExpand: kept?.firstExpand ?? '',
  presellStock: kept?.presellStock ?? '',
  isSwitch: true,
})

/**
 * Without `isEdit`, the name and all times stay blank and only the label, limit and goods are
 * taken over. `type` becomes a number because later checks compare it with `===`, where '1' would
 * not match `WITH_DEPOSIT`.
 */
export const readPresale = (stored: PresellDetail, isEdit: boolean): PresaleForm => ({
  ...blankPresale(Number(stored.type)),
  presellLabelId: stored.presellLabelId,
  presellLabelName: stored.presellLabelName,
  buyLimit: stored.buyLimit,
  goodsList: (stored.goodsList ?? []).map((goods) => ({
    ...goods,
    productList: (goods.productList ?? []).map((sku) => withTerms(sku, sku)),
  })),
  ...(isEdit && {
    presellName: stored.presellName,
    period: keptPeriod([stored.startTime, stored.endTime]),
    remainPeriod: keptPeriod([stored.remainStartTime, stored.remainEndTime]),
    deliverTime: stored.deliverTime,
  }),
})

/**
 * Takes goods from the picker: switches all their SKUs on and keeps typed values. Goods without `seckillProductVOList`,
 * such as those of a stored presale, keep their SKUs as they are.
 */
export const pickedForPresale = (rows: ActivityGoods[]): ChosenGoods<Terms>[] =>
  rows.map((goods) => {
    const before = (goods as Partial<ChosenGoods<Terms>>).productList ?? []
    // Matches by `productId` with `===`, so the entries carry over only if both sides hold the id
    // as the same type.
    const typedFor = (sku: Sku) => before.find(({ productId }) => productId === sku.productId)
    const listed = goods.seckillProductVOList
    return { ...goods, productList: listed?.length ? listed.map((sku) => withTerms(sku, typedFor(sku))) : before }
  })

/**
 * '2.1' becomes '3'. Empty text and text that is not a number become '0'.
 */
export const roundedUp: Clean = (typed) => String(Math.ceil(Number(typed)) || 0)

/** Returns the whole number at the start of the text, or null if there is none. */
export function wholeLimit(typed: Amount | null) {
  if (isBlank(typed)) return typed
  // '12.7' gives 12, and 'abc' gives NaN, which becomes null.
  const whole = parseInt(String(typed))
  return Number.isNaN(whole) ? null : whole
}

interface Finding {
  text: string
  duration?: number
  /** Corrections that the check makes to the SKU. */
  mend?: Partial<PresellPrices>
}

/**
 * Returns the first fault of one SKU. The order matters: the later comparisons rely on the price
 * and pieces being above 0 by then.
 */
function skuFinding(sku: Sku & PresellPrices, type: number): Finding | undefined {
  const [price, deposit, pieces] = [sku.presellPrice, sku.firstMoney, sku.presellStock].map(Number)
  const stock = stockOf(sku)
  // Written as `!(price > 0)` and not `price <= 0`, so that NaN from unreadable text is refused
  // too.
  if (!(price > 0)) return { text: '请输入预售价格' }
  if (type === WITH_DEPOSIT && !(deposit > 0)) return { text: '请输入预售定金' }
  if (!(pieces > 0)) return { text: '请输入预售库存' }
  if (pieces > stock) {
    const text = `${specOf(sku)}规格商品参加活动库存不能大于原商品库存${stock}`
    // With a stock of 5 and 8 typed pieces, the field is set to 5 and the next check gets past
    // this point.
    return { text, duration: LONG_TOAST_MS, mend: { presellStock: stock } }
  }
  if (price < deposit) return { text: '预售价格必须大于预售定金', mend: { presellPrice: '' } }
  if (price > Number(sku.productPrice)) return { text: '预售价格必须小于商品价格', mend: { presellPrice: '' } }
  // 0 means no deposit expansion (定金膨胀). With one, the deposit counts for more than was paid.
  if (Number(sku.firstExpand) && deposit > Number(sku.firstExpand))
    return { text: '预售定金必须小于定金膨胀金额', mend: { firstMoney: '' } }
  // This field is not cleared: an empty expansion is allowed, so the next tap would save the presale without one.
  if (type === WITH_DEPOSIT && Number(sku.firstExpand) > price) return { text: '定金膨胀金额不能大于预售价格' }
}

/** Returns the first fault. For some faults, it also corrects the field. */
export function checkPresale(form: PresaleForm) {
  const { type, period, remainPeriod, deliverTime, goodsList } = form
  const withDeposit = type === WITH_DEPOSIT
  const text = firstMessage(
    !form.presellName && '请输入活动名称',
    !Number(form.presellLabelId) && '请选择活动标签',
    !period.length && (withDeposit ? '请选择定金时间' : '请选择活动时间'),
    withDeposit && !remainPeriod.length && '请选择支付尾款时间',
    isEarlier(remainPeriod[0], period[1]) && '尾款开始时间必须大于定金结束时间',
    !deliverTime && '请选择发货时间',
    !withDeposit && isEarlier(deliverTime, period[1]) && '发货时间不能小于活动结束时间',
    isEarlier(deliverTime, remainPeriod[1]) && '发货时间不能小于尾款结束时间',
    !goodsList.length && '请选择商品',
    !switchedOn(goodsList).length && '请选择参加活动的商品',
  )
  // Faults of the form itself return here, so no SKU is changed while one of them remains.
  if (text) return { text, duration: TOAST_MS }
  for (const sku of switchedOn(goodsList)) {
    const finding = skuFinding(sku, type)
    if (!finding) continue
    // `switchedOn` returns the form's own SKU objects, not copies, so this changes what the form
    // holds. `Object.assign` ignores an undefined `mend`.
    Object.assign(sku, finding.mend)
    return { text: finding.text, duration: finding.duration ?? TOAST_MS }
  }
}

export function presaleBody(form: PresaleForm): PresellBody {
  // Blanks the deposit fields and the balance period for the other type, so values typed before a
  // change of type are not sent.
  const ofDeposit = <Value>(value: Value) => (form.type === WITH_DEPOSIT ? value : '')
  return {
    buyLimit: form.buyLimit,
    deliverTime: form.deliverTime,
    endTime: form.period[1],
    goodsList: JSON.stringify(
      switchedOn(form.goodsList).map(({ productId, presellPrice, firstMoney, firstExpand, presellStock }) => ({
        productId,
        presellPrice,
        firstMoney: ofDeposit(firstMoney),
        firstExpand: ofDeposit(firstExpand),
        presellStock,
      })),
    ),
    presellLabelId: form.presellLabelId,
    presellName: form.presellName,
    remainEndTime: ofDeposit(form.remainPeriod[1]),
    remainStartTime: ofDeposit(form.remainPeriod[0]),
    startTime: form.period[0],
    type: form.type,
  }
}
