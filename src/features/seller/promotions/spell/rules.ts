/*
 * Fills, corrects and checks the group-buying form and builds its request body. The form comes
 * from `blankSpell` or `readSpell`, and `pickedForSpell` merges goods from the picker into it.
 * `inputChange` keeps single fields within their limits as they change, and `spellMessage` checks
 * the whole form before `spellBody` builds the request. `hasLeaderPrice` is shared by the check
 * and the body, so a leader price is required exactly when it is sent.
 */
import type { ActivityGoods, Sku } from '@/api/promotion/seller/activity'
import type { SpellBody, SpellDetail, SpellPrices } from '@/api/promotion/seller/spell'
import { firstMessage } from '@/utils/checks'
import { toCents } from '@/utils/money'
import type { Id } from '@/utils/types'
import { isConsigned, keptPeriod, specOf, stockOf, switchedOn, textOf, type ChosenGoods } from '../rules'

type Terms = SpellPrices & { isSwitch: boolean }

export const blankSpell = () => ({
  spellName: '',
  period: [] as string[],
  spellLabelId: '' as Id,
  spellLabelName: '',
  requiredNum: '2',
  cycle: '',
  buyLimit: '',
  isSimulateGroup: 0,
  leaderIsPromotion: 0,
  goodsList: [] as ChosenGoods<Terms>[],
})
export type SpellForm = ReturnType<typeof blankSpell>

/**
 * Without `isEdit`, the name and period stay empty and the rest is copied. All stored SKUs start
 * switched on.
 */
export const readSpell = (stored: SpellDetail, isEdit: boolean): SpellForm => ({
  spellName: isEdit ? textOf(stored.spellName) : '',
  period: isEdit ? keptPeriod([stored.startTime, stored.endTime]) : [],
  spellLabelId: stored.spellLabelId,
  spellLabelName: stored.spellLabelName,
  requiredNum: textOf(stored.requiredNum),
  cycle: textOf(stored.cycle),
  buyLimit: textOf(stored.buyLimit),
  isSimulateGroup: Number(stored.isSimulateGroup) || 0,
  leaderIsPromotion: Number(stored.leaderIsPromotion) || 0,
  goodsList: (stored.goodsList ?? []).map((goods) => ({
    ...goods,
    productList: (goods.productList ?? []).map((sku) => ({ ...sku, isSwitch: true })),
  })),
})

/** Takes goods from the picker. SKUs in the form keep their entries. Other SKUs of the same goods are switched off. */
export function pickedForSpell(rows: ActivityGoods[], before: ChosenGoods<Terms>[] = []): ChosenGoods<Terms>[] {
  const kept = new Map(before.flatMap(({ productList }) => productList).map((sku) => [sku.productId, sku]))
  return rows.map((goods) => {
    const skus = goods.seckillProductVOList ?? []
    // If no SKU of the goods is in the form yet, all of them start switched on. If one is, SKUs
    // that the form lacks start off, with zero stock and prices.
    const isNew = !skus.some(({ productId }) => kept.has(productId))
    const blank = { isSwitch: isNew, spellStock: 0, spellPrice: 0, leaderPrice: 0 }
    const listed = skus.map((sku) => {
      const { isSwitch, spellStock, spellPrice, leaderPrice } = kept.get(sku.productId) ?? blank
      // A platform price above replaces the typed one even for SKUs already in the form; a missing
      // or zero one leaves the entry alone.
      return { ...sku, isSwitch, spellStock, leaderPrice, spellPrice: Number(sku.teamProductPrice) || spellPrice }
    })
    const former = before.find(({ goodsId }) => goodsId === goods.goodsId)
    // Goods that arrive without `seckillProductVOList` keep the SKUs they have in the form, or get
    // none if they are not in it.
    return { ...goods, productList: listed.length ? listed : (former?.productList ?? []) }
  })
}

export const allowsLeaderPrice = ({ goodsList }: SpellForm) => !goodsList.some(isConsigned)
/**
 * One consignment goods turns the leader price off for the whole form, even if `leaderIsPromotion`
 * is still 1.
 */
export const hasLeaderPrice = (form: SpellForm) => form.leaderIsPromotion === 1 && allowsLeaderPrice(form)
export const isPriceLocked = (goods: ActivityGoods, sku: Sku) => isConsigned(goods) || !!Number(sku.teamProductPrice)

/** Turns a field into a number, adds `step` and applies all limits. Returns a message about the last exceeded limit. */
export function inputChange(sku: Sku & SpellPrices, field: keyof SpellPrices, step = 0) {
  // Works in cents to avoid decimal rounding errors. A negative entry becomes 0 before the step,
  // so -5 with a step of 1 gives 1, and 0 with a step of -1 stays 0.
  sku[field] = Math.max(0, Math.max(0, toCents(sku[field])) + step * 100) / 100
  let message: string | undefined
  const cap = (name: keyof SpellPrices, most: number, text: string) => {
    // A limit that is not a number, such as that of a missing product price, leaves the field
    // unchanged.
    if (!(Number(sku[name]) > most)) return
    sku[name] = most
    message = text
  }
  cap('spellStock', stockOf(sku), '拼团库存不能大于商品库存')
  cap('spellPrice', Number(sku.productPrice), '拼团价格不能大于原价')
  // Must follow the cap on `spellPrice`, which it uses as its limit. With a product price of 10, a
  // group price of 12 and a leader price of 11, both end at 10 and this message is returned.
  cap('leaderPrice', Number(sku.spellPrice), '团长优惠价不能高于拼团价格')
  return message
}

function stockMessage(goods: ChosenGoods<Terms>) {
  // Refuses 0, '1.5', '05' and an empty field.
  const sku = switchedOn([goods]).find(({ spellStock }) => !/^[1-9]\d*$/.test(String(spellStock)))
  return sku && `商品“${goods.goodsName}”规格“${specOf(sku)}”的拼团库存须为大于0的整数`
}

/** Checks the prices. Those of consignment goods (代销商品) come from the platform and may be missing. */
function priceMessage(goods: ChosenGoods<Terms>) {
  // `every` is true for an empty list, so a goods with all SKUs off passes.
  if (switchedOn([goods]).every(({ spellPrice }) => Number(spellPrice) > 0)) return
  return isConsigned(goods) ? `代销商品“${goods.goodsName}”没有拼团价，不能参加活动` : '请输入拼团价且大于0'
}

export function spellMessage(form: SpellForm) {
  const skus = switchedOn(form.goodsList)
  return firstMessage(
    !form.spellName && '请输入活动名称',
    !form.period.length && '请选择活动时间',
    !form.spellLabelId && '请选择活动标签',
    !form.requiredNum && '请输入参团人数',
    !form.cycle && '请输入拼团有效期',
    hasLeaderPrice(form) && skus.some(({ leaderPrice }) => !(Number(leaderPrice) > 0)) && '请输入团队优惠价且大于0',
    !skus.length && '请选择参加活动商品',
    ...form.goodsList.map(priceMessage),
    ...form.goodsList.map(stockMessage),
  )
}

export function spellBody(form: SpellForm): SpellBody {
  // What remains in `terms` goes into the body as it is, so a field added to the form is sent too
  // unless it is taken out here.
  const { period, spellLabelName: _, goodsList, ...terms } = form
  // The form may hold 1 while a consignment goods forbids the price. The body then gets 0 and
  // blank leader prices.
  const withLeader = hasLeaderPrice(form)
  return {
    ...terms,
    startTime: period[0],
    endTime: period[1],
    leaderIsPromotion: Number(withLeader),
    goodsList: JSON.stringify(
      switchedOn(goodsList).map(({ productId, spellPrice, leaderPrice, spellStock }) => ({
        productId,
        spellPrice,
        leaderPrice: withLeader ? leaderPrice : '',
        spellStock,
      })),
    ),
  }
}
