import type { GoodsPicture, GoodsSpec, SellerProduct } from '@/api/goods/seller/goodsRecord'
import { KIND } from '../kinds'
import { isRecord, isSet, recordsIn } from '../values'

/** Specifications and products that the goods forms and the specification editors pass to one another. */
export interface SpecsAndProducts {
  /** The kind of goods for which the products were made, if it is known. */
  isVirtualGoods?: number
  specInfoList: GoodsSpec[]
  productList: SellerProduct[]
}

export type ShownPicture = GoodsPicture & { url: string }

export const shownPictures = (pictures?: GoodsPicture[] | null): ShownPicture[] =>
  recordsIn<GoodsPicture>(pictures).map((one) => ({
    ...one,
    path: one.image ?? one.path,
    url: one.imageUrl ?? one.url ?? '',
  }))

/** Converts the pictures of a grid for storage and numbers them in their order. */
export const keptPictures = (pictures: GoodsPicture[]): GoodsPicture[] =>
  pictures.map(({ image, path, url }, at) => ({ image: image ?? path, isMain: at + 1, path: image ?? path, url }))

/** Reads specifications and products from a response or from storage. Returns undefined if a list is missing. */
export function asHandOver(source: unknown): SpecsAndProducts | undefined {
  if (!isRecord(source) || !Array.isArray(source.specInfoList) || !Array.isArray(source.productList)) return
  const kind = Number(source.isVirtualGoods)
  return {
    ...(kind && { isVirtualGoods: kind }),
    specInfoList: recordsIn<GoodsSpec>(source.specInfoList).map((spec) => ({
      ...spec,
      specValueList: recordsIn<GoodsSpec['specValueList'][number]>(spec.specValueList).map((value) =>
        value.imageList ? { ...value, imageList: shownPictures(value.imageList) } : value,
      ),
    })),
    productList: recordsIn<SellerProduct>(source.productList).map((product) =>
      Number(product.productStockWarning) < 0 ? { ...product, productStockWarning: 0 } : product,
    ),
  }
}

const OF_THEIR_OWN = [KIND.booking, KIND.atShop]

/**
 * Returns `handOver` if its products fit this kind of goods. Products of a booking have periods, and goods bought at
 * the shop cost 0.01. Such products fit no other kind, and these two kinds take no other products.
 */
export function fitting(handOver: SpecsAndProducts | '' | undefined, kind: number) {
  if (!handOver) return
  const { isVirtualGoods: madeFor = kind, productList } = handOver
  if (madeFor !== kind && [madeFor, kind].some((one) => OF_THEIR_OWN.includes(one))) return
  const periods = productList[0]?.productPeriodList
  const fits = !productList.length || (kind === KIND.booking ? !!periods : !periods?.length)
  return fits ? handOver : undefined
}

/** Returns the pictures of the goods if they come from an image specification (图片规格). */
export function specPictures(specs: GoodsSpec[] = []) {
  const first = specs.filter(({ isMainSpec, specValueList }) => isSet(isMainSpec) && specValueList.length).at(-1)
    ?.specValueList[0]
  return first && shownPictures(first.imageList)
}

export const missingPictures = (specs: GoodsSpec[]) =>
  specs
    .filter(({ isMainSpec }) => isSet(isMainSpec))
    .flatMap(({ specValueList }) => specValueList.filter(({ imageList }) => !imageList?.length))
    .map(({ specValue }) => `规格值为${specValue}的图片组,至少上传一张商品图片`)

/** Refuses commas, because the values are sent as a list separated by commas. */
export const commaMessage = (values: { specValue: string }[]) =>
  values.some(({ specValue }) => specValue.includes(',')) && '规格值不能包含英文逗号'
