import { sellerGoodsList } from '@/api/goods/seller/goods'
import { goodsSeckillGoodsList, type PickerFilter } from '@/api/goods/seller/goodsSeckill'
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import type { Answer, Listing } from '@/utils/request'

type Query = Record<string, string | undefined>

export interface PickerKind {
  /** Title bar, for a page without the app's usual one. */
  bar?: { title: string }
  placeholder?: string
  list: (search: Pick<PickerFilter, 'goodsName' | 'goodsType'>, query: Query) => Promise<Answer<Listing<ActivityGoods>>>
  /** 'keep' adds to the form's goods, 'replace' replaces them, 'one' returns one goods, 'on' opens the SKU editor. */
  hands: 'keep' | 'replace' | 'one' | 'on'
  /** The message if nothing is selected. Without it, the button appears only after a choice. */
  noChoice?: string
  /** Whether the page also works without the form that opens it. */
  standsAlone?: boolean
}

const ADD = { title: '添加活动商品' }
const AT_LEAST_ONE = '请至少选择一个商品！'
/** Loads the whole list at once: a picker does not load further pages. */
const ALL = { pageSize: 10000 }
const forActivity = (promotionType: number, more: PickerFilter) =>
  goodsSeckillGoodsList({ ...ALL, ...more, isShowOfflineBuyGoods: 0, promotionType })

export const PICKERS = {
  spell: {
    bar: ADD,
    list: (search, { spellId }) => forActivity(102, { ...search, spellId, isVirtualGoodsIn: '1,2' }),
    hands: 'keep',
  },
  coupon: { list: (search) => sellerGoodsList({ ...ALL, ...search, state: 3 }), hands: 'keep', noChoice: AT_LEAST_ONE },
  preSell: {
    bar: ADD,
    placeholder: '搜索商品名称或供应商名称',
    list: (search) => forActivity(103, search),
    hands: 'replace',
    noChoice: '请先选择商品',
  },
  seckill: {
    bar: ADD,
    list: (search, { seckillId, stageId }) =>
      forActivity(104, { ...search, promotionId: seckillId, subPromotionId: stageId }),
    hands: 'on',
    standsAlone: true,
  },
  stepGroup: {
    list: (search) => forActivity(105, { ...search, state: 3 }),
    hands: 'one',
    noChoice: AT_LEAST_ONE,
  },
  plain: {
    bar: { title: '活动商品' },
    list: (search, { spellId }) => goodsSeckillGoodsList({ ...ALL, ...search, spellId, isVirtualGoodsIn: '1,2' }),
    hands: 'keep',
    standsAlone: true,
  },
} satisfies Record<string, PickerKind>

export const idOf = ({ goodsId }: ActivityGoods) => String(goodsId)

/** Returns the chosen goods. `given` are the goods that the form has sent to the picker. */
export function chosenRows(
  hands: PickerKind['hands'],
  lists: ActivityGoods[],
  checked: Set<string>,
  given: ActivityGoods[],
) {
  const ticked = lists.filter((row) => checked.has(idOf(row)))
  if (hands === 'replace') return ticked.map((row) => given.find((one) => idOf(one) === idOf(row)) ?? row)
  if (hands === 'keep') return [...ticked, ...given.filter((one) => !ticked.some((row) => idOf(row) === idOf(one)))]
  return ticked
}
