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

/** For what is saved or changed. */
export const report = reportAs({ lost: UNCONFIRMED, duration: TOAST_MS })

/** Tells the message, if there is one. */
export function stopsAt(message: string | undefined) {
  if (message) tell(message)
  return !!message
}

export const isEarlier = (a?: string, b?: string) => parseTime(a) < parseTime(b)

export const periodMessage = ([start, end]: readonly string[]) =>
  isEarlier(start, end) ? undefined : '结束时间应大于开始时间'

/** A picked or stored period as a form keeps it: none, unless it ends after its start. */
export const keptPeriod = ([start, end]: readonly (string | null | undefined)[]) =>
  start && end && !stopsAt(periodMessage([start, end])) ? [start, end] : []

/** A count whose field may be cleared. */
export const countOrEmpty: Clean = (typed) => typed && count(typed)

/** A discount is typed in hundredths: 90 is 9折. */
export const buyerReads = (discount: Amount) => (isBlank(discount) ? undefined : `买家看到：${Number(discount) / 10}折`)

/** 9 is easily taken for 9折, and sells at a tenth of that. */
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

/** A goods in a form, with the SKUs that are shown. */
export type ChosenGoods<Terms> = Omit<ActivityGoods, 'productList'> & { productList: (Sku & Terms)[] }

/** A goods leaves with its last SKU. */
export const withoutSku = <Goods extends { productList: unknown[] }>(goodsList: Goods[], sku: unknown) =>
  goodsList
    .map((goods) => ({ ...goods, productList: goods.productList.filter((one) => one !== sku) }))
    .filter(({ productList }) => productList.length)

export const switchedOn = <Terms extends { isSwitch: boolean }>(goodsList: ChosenGoods<Terms>[]) =>
  goodsList.flatMap(({ productList }) => productList).filter(({ isSwitch }) => isSwitch)
