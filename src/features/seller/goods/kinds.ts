import type { Option } from '@/components/controls/types'

/** Values of `isVirtualGoods`, in the order of `goodsTypeList`. */
export const KIND = { physical: 1, virtual: 2, display: 3, atShop: 4, booking: 5 }

const fromOne = (...labels: string[]): Option<number>[] => labels.map((label, at) => ({ label, value: at + 1 }))

export const goodsTypeList = fromOne('实物商品', '虚拟商品', '线上展示商品', '线下购买商品', '线下核销商品')
export const goodsSourceList = fromOne('自营商品', '代销商品')
export const goodsFreeList = fromOne('固定运费', '运费模板')
export const reserveLabelList = fromOne('手机号', '身份证号', '数字', '文本', '邮箱')

/** `goodsType` of consignment goods (代销商品), which come from the platform's library. */
export const CONSIGNED = 2
export const FREIGHT = { fixed: 1, template: 2 }
export const CHARGE = { piece: 1, weight: 2, volume: 3 }
export const PICKUP = '2'

export const deliveryWays = (sent: string): Option<string>[] => [
  { value: '1', label: sent },
  { value: PICKUP, label: '到店自提' },
]

export const labelOf = (options: readonly Option[], value: unknown) =>
  options.find((option) => String(option.value) === String(value))?.label ?? ''

/** Tabs of the goods list. `filter` is the state to request, `states` are the states of the rows. */
export const STATE_GROUPS = [
  { label: '出售中', filter: 3, states: [3] },
  { label: '待审核', filter: 2, states: [20, 21, 4] },
  { label: '仓库中', filter: 4, states: [11, 12, 15] },
  { label: '违规下架', filter: 6, states: [6] },
]
