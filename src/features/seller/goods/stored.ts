import type { SellerProduct } from '@/api/goods/seller/goodsRecord'
import { memberStorage, storage } from '@/platform/storage'
import { defaultForm, type GoodsForm, type GoodsInfo } from './form/record'
import { asHandOver, type SpecsAndProducts } from './spec/handOver'
import { isRecord, isSet, recordsIn } from './values'

const HAND_OVER = memberStorage('specGroupList')
const EDITED = memberStorage('EDITGOODSINFO')
const SAVED_FORM = memberStorage('goodsUpStoreList')
const IS_SAVED = memberStorage('saveGoodsCache')

export const storedHandOver = () => asHandOver(storage.get(HAND_OVER))
export const storeHandOver = (handOver: SpecsAndProducts | '' = '') => storage.set(HAND_OVER, handOver)

export const storeEdited = (goods?: GoodsInfo) => storage.set(EDITED, goods)

/** Returns the products of the goods that is being edited, if there is one. */
export function editedProducts() {
  const goods = storage.get(EDITED)
  return isRecord(goods) ? recordsIn<SellerProduct>(goods.productList) : undefined
}

const isSaved = () => isSet(storage.get(IS_SAVED))

export function prepareForPublishing() {
  if (!isSaved()) storeHandOver()
}

export function saveForm(form: GoodsForm) {
  storage.set(SAVED_FORM, form)
  storage.set(IS_SAVED, 1)
}

/** From now on, the saved form opens without its products. Its other fields stay. */
export function dropProducts() {
  storeHandOver()
  storage.set(IS_SAVED, 0)
}

const isLike = (value: unknown, model: unknown) =>
  Array.isArray(model) ? Array.isArray(value) : isRecord(model) ? isRecord(value) : value != null

/** Fills a model with saved values. Missing values and values of another shape keep their defaults. */
const over = <Model extends object>(model: Model, saved: unknown): Model => ({
  ...model,
  ...Object.fromEntries(
    Object.entries(isRecord(saved) ? saved : {}).filter(([key, value]) => isLike(value, model[key as keyof Model])),
  ),
})

export function restoredForm(): GoodsForm {
  const blank = defaultForm()
  const form = over(blank, storage.get(SAVED_FORM))
  return {
    ...form,
    goodsInfo: { ...over(blank.goodsInfo, form.goodsInfo), sellNow: true },
    yunfeiType: form.yunfeiType || blank.yunfeiType,
    freigType: form.freigType || blank.freigType,
    specGroupList: (isSaved() && asHandOver(form.specGroupList)) || '',
  }
}
