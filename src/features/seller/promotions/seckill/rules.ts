/*
 * Holds the rules for signing goods up for a seckill, from the SKU editor to the request body.
 * `withTerms` merges entries from the form into goods from the picker, `forEditing` fills the
 * gaps, and `tickedGoods` reduces the result to what `editorMessage` checks. `signedGoods` then
 * moves the SKUs to `productList`, where `termsOf` and `signUpBody` read them. The editor's
 * functions use `seckillProductVOList` instead, so goods must be converted between the two stages.
 */
import type { ActivityGoods, Sku } from '@/api/promotion/seller/activity'
import type { JoinBody, SeckillActivity, SeckillPrices, SeckillStage } from '@/api/promotion/seller/seckill'
import { firstMessage, isBlank } from '@/utils/checks'
import type { Amount, Id } from '@/utils/types'
import { isEarlier, specOf, type ChosenGoods } from '../rules'

export const NAME_LENGTH = 10

/**
 * Null, broken JSON and an empty list all end in the `catch`, the empty list because reading
 * `imgUrl` of undefined throws. A first entry without `imgUrl` gives '' through `??`.
 */
export function bannerPic(banner: string | null | undefined): string {
  try {
    return JSON.parse(banner ?? '')[0].imgUrl ?? ''
  } catch {
    return ''
  }
}

/* Corrections that the SKU editor makes when a field is left. */

/** Corrects a typed price. Clears it if it is not a number, so that the seller types it again. */
export const editActivePrice = (typed: Amount, productPrice: Amount) =>
  isBlank(typed) || Number.isNaN(Number(typed))
    ? ''
    : Math.min(Number(typed) > 0 ? Math.max(0.01, Number(typed)) : 1, Number(productPrice)).toFixed(2)

/**
 * Drops the decimal point as well, so '12.5' would become 125. `editStockNum` therefore tests for
 * a point or minus sign first. Text without digits gives 0.
 */
const digitsOf = (typed: Amount) => Number(String(typed).replace(/\D/g, ''))

/**
 * The stock is applied last: with a stock of 0 the result is 0, not 1.
 */
export const editStockNum = (typed: Amount, stock: number) =>
  Math.min(/[.-]/.test(String(typed)) ? 1 : digitsOf(typed) || 1, stock)

/**
 * A readable number is rounded down and is at least 0, so '4.7' gives 4. Other text falls back to
 * its digits, at most the stock.
 */
export const editLimitNum = (typed: Amount, stock: number) =>
  Number.isNaN(Number(typed)) ? Math.min(digitsOf(typed), stock) : Math.max(0, Math.floor(Number(typed)))

export type EditedSku = Sku & SeckillPrices & { checked: boolean }

/**
 * The defaults come before `...sku`, so a SKU that `withTerms` has marked `checked: false` stays
 * off.
 */
export const forEditing = (rows: ActivityGoods[]) =>
  rows.map((goods) => ({
    ...goods,
    seckillProductVOList: (goods.seckillProductVOList ?? []).map((sku): EditedSku => ({
      seckillPrice: '',
      seckillStock: '',
      upperLimit: '',
      checked: true,
      ...sku,
    })),
  }))
type Edited = ReturnType<typeof forEditing>

/**
 * The goods are new objects but the SKUs are the same ones, and a goods with no checked SKU is
 * dropped. That makes an empty result mean that nothing is selected.
 */
export const tickedGoods = (goodsInfo: Edited): Edited =>
  goodsInfo
    .map((goods) => ({ ...goods, seckillProductVOList: goods.seckillProductVOList.filter(({ checked }) => checked) }))
    .filter(({ seckillProductVOList }) => seckillProductVOList.length)

const NO_GOODS = '请选择要参与活动的商品'

export const editorMessage = (ticked: Edited) =>
  firstMessage(
    !ticked.length && NO_GOODS,
    ...ticked.flatMap(({ goodsName, seckillProductVOList }) =>
      seckillProductVOList.map((sku) => {
        // Blank and 0 both count as missing. The price is named first, and the stock only once
        // there is a price.
        const missing = !Number(sku.seckillPrice) ? '活动价' : !Number(sku.seckillStock) && '秒杀库存'
        return missing && `请输入商品${goodsName},规格为“${specOf(sku)}”的${missing}`
      }),
    ),
  )

export type SignedGoods = ChosenGoods<SeckillPrices>

export const signedGoods = (rows: ActivityGoods[]) =>
  rows.map((goods) => ({ ...goods, productList: goods.seckillProductVOList }) as SignedGoods)

/**
 * Each goods must have a `productList`, because the cast does not check it.
 */
const termsOf = (given: ActivityGoods[]) =>
  (given as SignedGoods[])
    .flatMap(({ productList }) => productList)
    .map(
      ({ productId, seckillPrice, seckillStock, upperLimit }) =>
        [productId, { seckillPrice, seckillStock, upperLimit }] as const,
    )

/**
 * Keeps SKUs with at least one entry. '' and the number 0 count as not entered, but the text
 * '0.00' counts.
 */
export const enteredTerms = (given: ActivityGoods[]) =>
  termsOf(given).filter(([, terms]) => Object.values(terms).some(Boolean))

/** Adds the entered prices, stocks and limits to goods from the picker. SKUs that were not selected stay so. */
export function withTerms(rows: ActivityGoods[], given: ActivityGoods[]): ActivityGoods[] {
  const terms = new Map(termsOf(given))
  return rows.map((goods) => {
    const listed = goods.seckillProductVOList
    // A goods is new if none of its SKUs has terms, and then all its SKUs start checked. Otherwise
    // only those with terms do: if the form has SKU 1 of SKUs 1 and 11, then 11 is off.
    const isNew = !listed?.some(({ productId }) => terms.has(productId))
    return {
      ...goods,
      seckillProductVOList: listed?.map((sku) => ({
        ...sku,
        checked: isNew || terms.has(sku.productId),
        ...terms.get(sku.productId),
      })),
    }
  })
}

export interface SignUp {
  stageId: Id | null
  labelId: Id | null
  activityTime: string
  /** Only set if the stage (场次) was chosen on this form. A stage from the address has only its `stageId`. */
  stage?: SeckillStage
  goodsList: SignedGoods[]
}

/**
 * An end equal to the stage's start or end is accepted, since only a strictly earlier time gives a
 * message.
 */
export const signUpMessage = ({ stageId, labelId, activityTime, stage, goodsList }: SignUp) =>
  firstMessage(
    !stageId && '请选择活动场次',
    !labelId && '请选择活动标签',
    isEarlier(activityTime, stage?.startTime) && '商品秒杀结束时间不能在活动场次开始之前',
    isEarlier(stage?.endTime, activityTime) && '商品秒杀结束时间不能在活动场次结束之后',
    !goodsList.length && NO_GOODS,
  )

/**
 * `endTime` is left out entirely if no time was chosen, while `activityTime` is sent even if
 * blank. Blank prices, stocks and limits are sent as 0.
 */
export const signUpBody = (form: SignUp, seckillId: Id, activity?: SeckillActivity): JoinBody => ({
  banner: activity?.banner ?? '',
  bannerPic: bannerPic(activity?.banner),
  seckillName: activity?.seckillName ?? '',
  stageId: form.stageId ?? '',
  labelId: form.labelId ?? '',
  ...(form.activityTime && { endTime: form.activityTime }),
  joinStartTime: activity?.joinStartTime ?? '',
  joinEndTime: activity?.joinEndTime ?? '',
  activityTime: form.activityTime,
  goodsInfoList: form.goodsList.map(({ goodsId, productList }) => ({
    goodsId,
    productInfoList: productList.map(({ productId, seckillPrice, seckillStock, upperLimit }) => ({
      productId,
      seckillPrice: seckillPrice || 0,
      seckillStock: seckillStock || 0,
      upperLimit: upperLimit || 0,
    })),
  })),
  seckillId,
})
