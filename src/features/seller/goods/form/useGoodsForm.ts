import { computed, inject, markRaw, provide, reactive, ref, watchEffect, type InjectionKey } from 'vue'
import { goodsAttributeListByCategoryId } from '@/api/goods/seller/goodsAttribute'
import { mobileGoodsFreightTemplateGetFreightTemplate } from '@/api/goods/seller/goodsFreightTemplate'
import { goodsLabelList } from '@/api/goods/seller/goodsLabel'
import type { GoodsRecord, SellerProduct } from '@/api/goods/seller/goodsRecord'
import { storeDetail } from '@/api/seller/seller/store'
import type { Option } from '@/components/controls/types'
import { formText, router, usePage, type Address } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { ALL, useTemplateOptions } from '../choices'
import { KIND, PICKUP } from '../kinds'
import { fitting, specPictures, type SpecsAndProducts } from '../spec/handOver'
import { enteredIn, rebuilt } from '../spec/matrix'
import { storeEdited, storeHandOver } from '../stored'
import { pick, recordsIn } from '../values'
import type { Pending } from './checks'
import { beginRules, defaultForm, formOf, PICKUP_KEYS, type GoodsForm } from './record'

const later = { immediate: false, report: sayNothing }

/** Keeps Vue from tracking the products: there may be a thousand, and they are always replaced as a whole. */
const unwatched = (form: GoodsForm) => ({ ...form, specGroupList: form.specGroupList && markRaw(form.specGroupList) })

interface Typed extends Record<string, unknown> {
  products?: { saw: SellerProduct[]; handOver: SpecsAndProducts | '' }
}

const stockIn = (product: SellerProduct) => pick(product, ['productId', 'productStock', 'productPeriodList'])

function createGoodsForm(start: GoodsForm) {
  const page = usePage()
  const form = reactive(unwatched(start))
  const info = computed(() => form.goodsInfo)
  const handOver = computed(() => fitting(form.specGroupList, form.goodsInfo.isVirtualGoods))
  const pending = reactive<Pending>({ main: false, licence: false, details: false })
  /** Whether the image specification (图片规格) sets the pictures. Also true for stored goods without pictures. */
  const followsSpec = ref(false)
  let isLoaded = false
  let brandsOf: Id = ''
  let brandsAsked = Promise.resolve()
  /** The brand that a change of category has cleared, and the category in which it was chosen. */
  let formerBrand: { id: Id; of: Id } | undefined
  /** The pickup fields as they were when the shop's pickup point was requested. */
  let pickupBefore = ''
  watchEffect(() => beginRules(form))

  const labels = useLoad(
    async (): Promise<Option[] | undefined> =>
      (await dataOf(goodsLabelList(ALL))).list?.map(({ labelName, labelId }) => ({ label: labelName, value: labelId })),
    { report: sayNothing },
  )
  const brands = useLoad(
    async (): Promise<Option[]> => {
      const { goodsBrandList } = await dataOf(goodsAttributeListByCategoryId({ categoryId: brandsOf, ...ALL }))
      return goodsBrandList?.map(({ brandName, brandId }) => ({ label: brandName, value: brandId })) ?? []
    },
    {
      ...later,
      onLoad(options) {
        if (!info.value.brandId && options.some(({ value }) => String(value) === String(formerBrand?.id)))
          info.value.brandId = formerBrand?.id
        if (info.value.brandId) formerBrand = undefined
      },
    },
  )
  const template = useLoad(
    () => dataOf(mobileGoodsFreightTemplateGetFreightTemplate({ freightTemplateId: info.value.freightId! })),
    {
      ...later,
      onLoad: ({ chargeType }) => (form.yunfeiType = Number(chargeType) || form.yunfeiType),
    },
  )
  const pickupPoint = useLoad(async () => (await storeDetail({ use: 'deliver' })).data, {
    ...later,
    // Ignore a late response if the seller has typed meanwhile: typed and loaded fields must not mix.
    onLoad: (shop) => shop && pickupText() === pickupBefore && Object.assign(form.goodsInfo, pick(shop, PICKUP_KEYS)),
  })

  /** Loads a category's brands. Another category clears the chosen brand. A category with this brand restores it. */
  function loadBrands(categoryId: Id) {
    if (brandsOf && String(brandsOf) !== String(categoryId)) {
      if (info.value.brandId) formerBrand = { id: info.value.brandId, of: brandsOf }
      info.value.brandId = String(formerBrand?.of) === String(categoryId) ? formerBrand?.id : ''
    }
    brandsOf = categoryId
    brandsAsked = brands.reload({ keep: false })
  }
  const readTemplate = () => void (info.value.freightId && template.reload())
  const pickupText = () => JSON.stringify(pick(form.goodsInfo, PICKUP_KEYS))
  function refillPickup() {
    if (!form.deliveryType.includes(PICKUP)) return
    pickupBefore = pickupText()
    void pickupPoint.reload()
  }

  /** Takes products from an editor. Without `data`, the seller has confirmed the present ones. */
  function takeProducts({ data }: { data?: SpecsAndProducts }) {
    if (data) form.specGroupList = markRaw(data)
    const pictures = specPictures((data ?? handOver.value)?.specInfoList)
    followsSpec.value = !!pictures
    if (pictures) form.goodsInfo.imageList = pictures
  }

  /** Returns the fields of the form, without `yunfeiType`: the freight template sets it again. */
  function entered(): [string, unknown][] {
    const { yunfeiType: _, goodsInfo, specGroupList, ...others } = form
    const { productList, ...fields } = goodsInfo
    const listed = recordsIn<SellerProduct>(productList)
    // Until the specification editor returns something, it opens with these products, so they are stored in full.
    const saw = specGroupList ? listed.map(stockIn) : listed
    const products = { saw, handOver: specGroupList && enteredIn(specGroupList) }
    return Object.entries({ ...fields, ...others, products })
  }
  let known = new Map<string, string>()

  /** The fields that the seller has changed. A reload restores only these: the record may be newer by then. */
  const kept = {
    get typed(): Typed {
      const isTyped = ([key, value]: [string, unknown]) =>
        // While an editor is open above, store the products that it was given, even if they are unchanged.
        formText(value) !== known.get(key) || (key === 'products' && !page.isTop)
      return Object.fromEntries(entered().filter(isTyped))
    },
    set typed({ products, ...fields }) {
      if (products?.handOver) takeProducts({ data: rebuilt(products.handOver) })
      // Saving compares the stocks that the seller saw with the current ones, so they are restored too.
      if (products?.saw.length) form.goodsInfo.productList = products.saw
      for (const [key, value] of Object.entries(fields))
        Object.assign(key in form ? form : form.goodsInfo, { [key]: value })
    },
  }

  /** Restores the form after a reload and listens to an editor that is still open above it. */
  function goOn() {
    known = new Map(entered().map(([key, value]) => [key, formText(value)]))
    page.persistForm(kept)
    if (page.formRestored) readTemplate()
    page.above?.channel.on('acceptDataFromOpenedPage', takeProducts)
  }

  function openEditor(address: Address, products = handOver.value) {
    storeHandOver(products)
    storeEdited(isLoaded ? form.goodsInfo : undefined)
    router.navigate(address)?.channel.on('acceptDataFromOpenedPage', takeProducts)
  }

  function editProducts() {
    const { isVirtualGoods, isCashback } = info.value
    const { goodsType } = page.query
    openEditor({
      path:
        isVirtualGoods === KIND.booking ? '/seller_goods/index/add_offline_good_spec' : '/seller_goods/index/add_spec',
      query: { yunfeiType: form.yunfeiType, isVirtualGoods, ...(goodsType && { goodsType }), isCashback },
    })
  }

  function fill(answer: GoodsRecord) {
    Object.assign(form, unwatched(formOf(answer)))
    isLoaded = true
    followsSpec.value = !!specPictures(handOver.value?.specInfoList) || !info.value.imageList.length
    // After a reload, an editor may still be open above. It compares with the products that it was given.
    if (!page.above) storeHandOver(form.specGroupList)
    if (answer.deliveryTownCode == null) refillPickup()
    readTemplate()
  }

  return reactive({
    form,
    info,
    pending,
    productCount: computed(() => handOver.value?.productList.length ?? 0),
    arePicturesLocked: computed(() => followsSpec.value && (isLoaded || !!handOver.value)),
    labels,
    brands,
    templates: useTemplateOptions(),
    ...{ kept, fill, goOn, openEditor, editProducts, loadBrands, readTemplate, refillPickup },
    /** Waits for the brands of a new category if the form's former brand may be among them. */
    brandSettled: async () => formerBrand && !info.value.brandId && brandsAsked,
  })
}

export type GoodsEditor = ReturnType<typeof createGoodsForm>
const EDITOR: InjectionKey<GoodsEditor> = Symbol()

/** Creates the state of a goods page and provides it to the sections. */
export function provideGoodsForm(start = defaultForm()) {
  const editor = createGoodsForm(start)
  provide(EDITOR, editor)
  return editor
}

export const useGoodsForm = () => inject(EDITOR)!
