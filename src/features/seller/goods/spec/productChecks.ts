import type { ProductFigures } from '@/api/goods/seller/goodsRecord'
import { firstMessage, isBlank } from '@/utils/checks'
import { CHARGE, KIND } from '../kinds'
import type { Terms } from './matrix'

const MAX_PERCENT = 50

const NAMES = {
  productPrice: '价格',
  productStock: '库存',
  weight: '重量',
  length: '长度',
  width: '宽度',
  height: '高度',
}
type Figure = keyof typeof NAMES

export const sizesFor = (yunfeiType: number): Figure[] =>
  yunfeiType === CHARGE.weight ? ['weight'] : yunfeiType === CHARGE.volume ? ['length', 'width', 'height'] : []

const isNegative = (value: unknown) => Number(value) < 0

/** Returns messages about missing or wrong figures. The number 0 counts as missing, except as a stock; "0" does not. */
const figures = (row: ProductFigures, keys: Figure[], prefix = '') =>
  keys.flatMap((key) => [
    (key === 'productStock' ? isBlank(row[key]) : !row[key]) && `请输入${prefix}${NAMES[key]}`,
    isNegative(row[key]) && `${prefix}${NAMES[key]}必须大于等于0`,
    key === 'productPrice' && !(Number(row[key]) > 0) && `${prefix}价格需要大于0`,
  ])

export const ceilings = ({ scaling, cashRatio }: ProductFigures) => [
  Number(scaling) > MAX_PERCENT && '佣金比例不能超过50%',
  Number(cashRatio) > MAX_PERCENT && '优惠比例不能超过50%',
]

const ratios = (row: ProductFigures) => [
  isNegative(row.scaling) && '佣金比例必须大于等于0',
  isNegative(row.cashRatio) && '优惠比例必须大于等于0',
  ...ceilings(row),
  Number(row.scaling ?? 0) + Number(row.cashRatio ?? 0) > MAX_PERCENT && '商品规格佣金比例和优惠比例之和不能大于50%！',
]

/** Checks one product in its popup. Stock and warning level are compared only if one of them differs from `before`. */
export function attributeMessage(
  row: ProductFigures,
  { kind, yunfeiType }: Pick<Terms, 'kind' | 'yunfeiType'>,
  retailPrice = 0,
  before: ProductFigures = {},
) {
  const isStockTouched = (['productStock', 'productStockWarning'] as const).some(
    (key) => String(row[key]) !== String(before[key]),
  )
  const always = firstMessage(
    ...ratios(row),
    row.productStockWarning === '' && '请输入预警值',
    isNegative(row.productStockWarning) && '预警值必须大于等于0',
  )
  if (kind === KIND.atShop) return always
  return firstMessage(
    always,
    isNegative(row.marketPrice) && '市场价必须大于等于0',
    ...figures(row, ['productPrice', 'productStock', ...sizesFor(yunfeiType)]),
    isStockTouched &&
      Number(row.productStockWarning) > Number(row.productStock) &&
      '您所设置“预警值”需要小于“库存值”，请重新修改',
    Number(row.productPrice) < retailPrice && `该商品的价格不能低于零售价${retailPrice}`,
  )
}

/** Checks a product when the goods form is submitted. */
export const productMessage = (row: ProductFigures, yunfeiType: number) =>
  firstMessage(
    ...figures(row, ['productPrice', 'productStock'], '商品规格'),
    ...ratios(row),
    ...figures(row, sizesFor(yunfeiType), '商品规格'),
  )

/** Checks a product in the popup of the goods list. */
export const priceAndStockMessage = ({ productPrice, productStock }: ProductFigures) =>
  firstMessage(
    (!productPrice || isBlank(productStock)) && '请输入商品价格库存信息！',
    !(Number(productPrice) > 0) && '商品规格价格需要大于0',
    isNegative(productStock) && '商品规格库存必须大于等于0',
  )
