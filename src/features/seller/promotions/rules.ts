import type { ActivityGoods, Sku } from '@/api/promotion/seller/activity'
import type { Option } from '@/components/controls/types'
import { count, type Clean } from '@/components/forms/cleaning'
import { modal, toast } from '@/platform/ui'
import { isBlank } from '@/utils/checks'
import { parseTime } from '@/utils/countdown'
import { reportAs, UNCONFIRMED } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

export const NUMERALS = '一二三四五六七八九十'
export const TOAST_MS = 2000

export const tell = (text?: string) => toast(text ?? '', { duration: TOAST_MS })

/** Reports that a save or another change has failed. */
export const report = reportAs({ lost: UNCONFIRMED, duration: TOAST_MS })

/** Shows the message, if there is one, and returns whether there was one. */
export function stopsAt(message: string | undefined) {
  if (message) tell(message)
  return !!message
}

export const isEarlier = (a?: string, b?: string) => parseTime(a) < parseTime(b)

export const periodMessage = ([start, end]: readonly string[]) =>
  isEarlier(start, end) ? undefined : '结束时间应大于开始时间'

/** Returns a valid period, or else an empty one. Shows a message if the end is not after the start. */
export const keptPeriod = ([start, end]: readonly (string | null | undefined)[]) =>
  start && end && !stopsAt(periodMessage([start, end])) ? [start, end] : []

/** Cleans a typed count. The field may be empty. */
export const countOrEmpty: Clean = (typed) => typed && count(typed)

/** Returns the discount as buyers see it. Sellers type 90 for 9折. */
export const buyerReads = (discount: Amount) => (isBlank(discount) ? undefined : `买家看到：${Number(discount) / 10}折`)

/** Whether to save these discounts. A dialog asks if one is below 10: 9 means 0.9折, but may be typed for 9折. */
export async function meansDiscounts(discounts: Amount[]) {
  const low = discounts.find((discount) => !isBlank(discount) && Number(discount) < 10)
  if (low === undefined) return true
  const content = `${buyerReads(low)}\n如需9折，请输入90`
  return modal({ title: '提示', content, confirmText: '仍然保存', cancelText: '去修改' })
}

export const textOf = (value: Amount | null | undefined) => String(value ?? '')
export const specOf = ({ specValues }: Pick<Sku, 'specValues'>) => specValues || '默认'
export const stockOf = ({ stock, productStock }: Sku) => Number(stock ?? productStock ?? 0)
export const pictureOf = ({ goodsImage, mainImage }: Pick<ActivityGoods, 'goodsImage' | 'mainImage'>) =>
  goodsImage || mainImage
export const isConsigned = ({ goodsType }: ActivityGoods) => Number(goodsType) === 2

export const labelOptions = (labels: { labelId: Id; labelName: string }[] = []): Option[] =>
  labels.map(({ labelId, labelName }) => ({ value: labelId, label: labelName }))

/** A goods in an activity's form. `productList` has the SKUs that the form shows. */
export type ChosenGoods<Terms> = Omit<ActivityGoods, 'productList'> & { productList: (Sku & Terms)[] }

/** Removes a SKU. A goods without SKUs is removed too. */
export const withoutSku = <Goods extends { productList: unknown[] }>(goodsList: Goods[], sku: unknown) =>
  goodsList
    .map((goods) => ({ ...goods, productList: goods.productList.filter((one) => one !== sku) }))
    .filter(({ productList }) => productList.length)

export const switchedOn = <Terms extends { isSwitch: boolean }>(goodsList: ChosenGoods<Terms>[]) =>
  goodsList.flatMap(({ productList }) => productList).filter(({ isSwitch }) => isSwitch)
