import type { ShelfGoods } from '@/api/goods/front/goods'
import { PAID_AT_SHOP } from '@/components/goods/goodsCard'

/** Sort order of a shop's goods. `ascending` only applies to the price, and is kept while another order is active. */
export interface Sorting {
  by: keyof typeof ORDERS
  ascending: boolean
}

export const ORDERS = { 综合: 0, 销量: 1, 价格: 3, 人气: 5 }
const PRICE_DOWN = 4

export const FIRST_SORTING: Sorting = { by: '综合', ascending: true }

export const afterSortTap = ({ ascending }: Sorting, by: Sorting['by']): Sorting => ({
  by,
  ascending: by === '价格' ? !ascending : ascending,
})

export const sortOf = ({ by, ascending }: Sorting) => (by === '价格' && !ascending ? PRICE_DOWN : ORDERS[by])

interface Caption {
  labels: { text: string; background?: string }[]
  sold: string
  priceless?: boolean
}

const colouredLabels = ({ activityList }: ShelfGoods) =>
  (activityList ?? []).flatMap(({ name, color }) =>
    name && color?.[0] && color[1]
      ? { text: name, background: `linear-gradient(90deg, ${color[0]}, ${color[1]})` }
      : [],
  )

/** A narrow card has no room for the number of buyers beside a price this long. */
const LONG_PRICE = 999999.99

/** Labels and sales figures of a goods card, by the type of its list. */
export const captions = {
  shop: (goods) => ({ labels: colouredLabels(goods), sold: `已售${goods.saleNum ?? 0}件` }),
  new: ({ actualSales, virtualSales }) => ({
    labels: [],
    sold: `已售${Number(actualSales ?? 0) + Number(virtualSales ?? 0)}件`,
  }),
  search: ({ activityList, goodsPrice, saleNum }, wide) => ({
    labels: (activityList ?? []).flatMap(({ promotionName }) => (promotionName ? { text: promotionName } : [])),
    sold: wide || Number(goodsPrice) < LONG_PRICE ? `${saleNum ?? 0}人已付款` : '',
  }),
  cashback: (goods) => ({
    labels: colouredLabels(goods),
    sold: `已售 ${goods.saleNum ?? 0} 件`,
    priceless: Number(goods.isVirtualGoods) === PAID_AT_SHOP,
  }),
} satisfies Record<string, (goods: ShelfGoods, wide?: boolean) => Caption>

export const captionOf = (kind: keyof typeof captions, goods: ShelfGoods, wide?: boolean): Caption =>
  captions[kind](goods, wide)
