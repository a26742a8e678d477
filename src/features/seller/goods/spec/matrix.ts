import type { GoodsSpec, SellerProduct, SpecValue } from '@/api/goods/seller/goodsRecord'
import { KIND } from '../kinds'
import { isSet, pick } from '../values'
import type { SpecsAndProducts } from './handOver'

/** Settings that the goods form passes to the specification editor. */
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

/** Fixed figures of goods that are bought at the shop: the buyer types the amount to pay. */
export const AT_SHOP = { productPrice: '0.01', productStock: '99999999' }

const keyOf = (values?: SpecValue[] | null) => (values ?? []).map(({ specValueId }) => specValueId).join('_')

/** Returns one row for each combination of values. Existing rows keep their entries. */
export function calculateAttribute(
  specs: GoodsSpec[],
  rows: SellerProduct[],
  { kind, isCashback }: Pick<Terms, 'kind' | 'isCashback'>,
) {
  // Objects, not maps: they sort numeric keys, so that the rows of a single specification are sorted by value id.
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

/** Whether the rows are combinations of specification values. The rows of a booking are not. */
const isMatrix = ({ specInfoList, productList }: SpecsAndProducts) =>
  specInfoList.length > 0 && !productList[0]?.productPeriodList?.length

/** Returns the seller's entries, to keep them for a reload. Full rows would repeat all values and pictures. */
export const enteredIn = (handOver: SpecsAndProducts): SpecsAndProducts =>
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

export function rebuilt(entered: SpecsAndProducts): SpecsAndProducts {
  if (!isMatrix(entered)) return entered
  const { isVirtualGoods: kind = KIND.physical, specInfoList, productList } = entered
  return { ...entered, productList: calculateAttribute(specInfoList, productList, { kind, isCashback: true }) }
}

/**
 * Puts a specification from the popup into the list. `at` is its position, or -1 for a new one. `saved` has its values
 * with the ids that the backend gave them. A renamed value has a new id, which replaces the old one in its rows.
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
    // Uploads may have ended while the popup was open, so its copy may lack their pictures.
    const present = specs[at].specValueList.find((one) => one.specValueId === value.specValueId)
    byText.set(value.specValue, { ...value, specValueId, imageList: present?.imageList ?? [] })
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

/** Makes this specification the image specification (图片规格), or none if it already was. Removes all pictures. */
export const withImageSpec = (specs: GoodsSpec[], at: number): GoodsSpec[] =>
  specs.map((spec, place) => ({
    ...spec,
    isMainSpec: place === at && !isSet(spec.isMainSpec) ? '1' : '0',
    specValueList: spec.specValueList.map((value) => ({ ...value, imageList: [] })),
  }))

/** Makes this row the default, or no row if it already was. Unchanged rows stay the same objects. */
export const withDefault = (rows: SellerProduct[], at: number) =>
  rows.map((row, place) => {
    const isDefault = place === at && !isSet(row.isDefault) ? '1' : '0'
    return row.isDefault === isDefault ? row : { ...row, isDefault }
  })

export const rowName = ({ specInfoList, specValues }: SellerProduct) =>
  specInfoList?.map(({ specValue }) => specValue).join('/') || specValues || '默认'
