import type { GoodsSpec, SellerProduct, SpecValue } from '@/api/goods/seller/goodsRecord'
import { KIND } from '../kinds'
import { isSet, pick } from '../values'
import type { HandOver } from './handOver'

/** What the goods form tells the editor. */
export interface Terms {
  kind: number
  yunfeiType: number
  isCashback: boolean
  isConsigned: boolean
  isView: boolean
}

export const blankRow = () => ({
  marketPrice: '',
  productPrice: '',
  productStock: '',
  productStockWarning: '',
  platformProductId: '',
  scaling: '',
  cashRatio: '',
  weight: '',
  length: '',
  width: '',
  height: '',
})

const CARRIED = [...Object.keys(blankRow()), 'isDefault'] as (keyof SellerProduct)[]

/** The buyer of a goods that is bought at the shop types the amount himself. */
export const AT_SHOP = { productPrice: '0.01', productStock: '99999999' }

const keyOf = (values?: SpecValue[] | null) => (values ?? []).map(({ specValueId }) => specValueId).join('_')

/** One row for each combination of values; those that were there before keep what was entered. */
export function calculateAttribute(
  specs: GoodsSpec[],
  rows: SellerProduct[],
  { kind, isCashback }: Pick<Terms, 'kind' | 'isCashback'>,
) {
  // Records, not maps: names and keys that are whole numbers come first, in rising order.
  const named = Object.entries(
    Object.fromEntries(specs.filter(({ specName }) => specName).map((spec) => [spec.specName, spec.specValueList])),
  )
  const combinations = named.reduce<SpecValue[][]>(
    (all, [, values]) => all.flatMap((some) => values.map((value) => [...some, value])),
    [[]],
  )
  const before = new Map(rows.map((row) => [keyOf(row.specInfoList), row]))
  const fresh = {
    ...blankRow(),
    scaling: 0,
    cashRatio: 0,
    isDefault: '0',
    ...(kind === KIND.atShop && { ...AT_SHOP, productStockWarning: '1', isDefault: '1' }),
  }
  const made = combinations.map((values): [string, SellerProduct] => {
    const key = keyOf(values)
    const former = before.get(key)
    const row = {
      ...Object.fromEntries(named.map(([name], at) => [name, values[at]])),
      ...(former ? { ...pick(former, CARRIED), formerId: former.formerId ?? former.productId } : fresh),
      ...(!isCashback && { cashRatio: 0 }),
      state: 1,
      specInfoList: values,
      specValueList: values,
    }
    return [key, row]
  })
  return Object.values(Object.fromEntries(made))
}

/** Its rows are the combinations of the specifications' values. A booking's are not. */
const isMatrix = ({ specInfoList, productList }: HandOver) =>
  specInfoList.length > 0 && !productList[0]?.productPeriodList?.length

/** What was entered, for a reload: a thousand rows would repeat their values, pictures and all. */
export const enteredIn = (handOver: HandOver): HandOver =>
  isMatrix(handOver)
    ? {
        ...handOver,
        productList: handOver.productList.map((row) => ({
          ...pick(row, CARRIED),
          formerId: row.formerId ?? row.productId,
          specInfoList: row.specInfoList?.map(({ specValueId }) => ({ specValueId, specValue: '' })),
        })),
      }
    : handOver

export function rebuilt(entered: HandOver): HandOver {
  if (!isMatrix(entered)) return entered
  const { isVirtualGoods: kind = KIND.physical, specInfoList, productList } = entered
  return { ...entered, productList: calculateAttribute(specInfoList, productList, { kind, isCashback: true }) }
}

/**
 * Takes a specification from its popup, with the ids that the library answered. `at` is its place in the list, or -1 for
 * a new one. A value whose text was corrected has another id now: its rows follow it.
 */
export function withSpec(specs: GoodsSpec[], rows: SellerProduct[], at: number, typed: GoodsSpec, saved: SpecValue[]) {
  if (at < 0) {
    const known = specs.find(({ specName }) => specName === typed.specName)
    const added = {
      ...typed,
      specValueList: saved.map(({ specValueId, specValue }) => ({ specValueId, specValue, imageList: [] })),
    }
    return { specs: known ? specs.map((spec) => (spec === known ? added : spec)) : [...specs, added], rows }
  }
  const byText = new Map<string, SpecValue>()
  const moved = new Map<string, SpecValue>()
  for (const value of typed.specValueList) {
    const specValueId = saved.find(({ specValue }) => specValue === value.specValue)?.specValueId ?? value.specValueId
    if (!specValueId || !value.specValue || byText.has(value.specValue)) continue
    byText.set(value.specValue, { ...value, specValueId })
    moved.set(String(value.specValueId), byText.get(value.specValue)!)
  }
  return {
    specs: specs.map((spec, place) => (place === at ? { ...typed, specValueList: [...byText.values()] } : spec)),
    rows: rows.map((row) => ({
      ...row,
      specInfoList: row.specInfoList?.map((value) => moved.get(String(value.specValueId)) ?? value),
    })),
  }
}

/** Switches the image specification on, off or over; every group of pictures is emptied. */
export const withImageSpec = (specs: GoodsSpec[], at: number): GoodsSpec[] =>
  specs.map((spec, place) => ({
    ...spec,
    isMainSpec: place === at && !isSet(spec.isMainSpec) ? '1' : '0',
    specValueList: spec.specValueList.map((value) => ({ ...value, imageList: [] })),
  }))

/** A tap on the default row leaves none. Rows that do not change stay the same records. */
export const withDefault = (rows: SellerProduct[], at: number) =>
  rows.map((row, place) => {
    const isDefault = place === at && !isSet(row.isDefault) ? '1' : '0'
    return row.isDefault === isDefault ? row : { ...row, isDefault }
  })

export const rowName = ({ specInfoList, specValues }: SellerProduct) =>
  specInfoList?.map(({ specValue }) => specValue).join('/') || specValues || '默认'
