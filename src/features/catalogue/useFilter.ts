import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { goodsCategoryScreenList, type ScreenList } from '@/api/goods/front/category'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, reportRefusal } from '@/utils/request'
import type { Id } from '@/utils/types'
import { roundPrice, type SearchParams } from './rules'

type Value = NonNullable<ScreenList['attributeList']>[number]['attributeValueList'][number]

export interface Attribute {
  key: string
  attributeName: string
  attributeValueList: Value[]
  select_list: Id[]
  select_text_list: string[]
}

const MAX = 5

/** Filters of the search results. The category applies after "确认", the others with the next `reload()` of the list. */
export function useFilter(searchParams: SearchParams, getGoodsList: () => void) {
  const first = searchParams.categoryIds
  const open = ref(false)
  const cateList = shallowRef<NonNullable<ScreenList['categoryList']>>([])
  const brandList = shallowRef<NonNullable<ScreenList['brandList']>>([])
  const attributeList = ref<Attribute[]>([])
  /** Names of all categories and brands loaded so far. The current lists may lack a chosen category or brand. */
  const names = reactive(new Map<string, string>())

  let category: Id = ''
  const screen = useLoad(() => dataOf(goodsCategoryScreenList({ categoryId: category })), {
    immediate: false,
    report: reportRefusal,
    onLoad: offer,
  })

  function getcateList(categoryId: Id) {
    category = categoryId
    return screen.reload()
  }

  function offer({ categoryList, brandList: brands, attributeList: attributes }: ScreenList) {
    if (categoryList) cateList.value = categoryList
    if (brands) brandList.value = brands
    if (attributes)
      attributeList.value = attributes.map((row) => ({
        ...row,
        key: `${category} ${row.attributeName}`,
        select_list: [],
        select_text_list: [],
      }))
    categoryList?.forEach((row) => names.set(`category ${row.categoryId}`, row.categoryName))
    brands?.forEach((row) => names.set(`brand ${row.brandId}`, row.brandName))
  }

  function toggleCateMask() {
    searchParams.cateId = searchParams.categoryIds
    open.value = true
  }

  /** Restores the lists and choices from before a category was selected, if it is not confirmed. */
  let putBack: (() => void) | null = null
  function leaveCategory() {
    putBack?.()
    putBack = null
  }

  function selCat(id: Id) {
    const own = category
    const lists = [cateList.value, brandList.value, attributeList.value] as const
    putBack ??= () => {
      screen.cancel()
      category = own
      ;[cateList.value, brandList.value, attributeList.value] = lists
    }
    // Clears the attributes now, because "确认" may be tapped before the new lists arrive.
    attributeList.value = attributeList.value.map((row) => ({ ...row, select_list: [], select_text_list: [] }))
    searchParams.cateId = searchParams.cateId === String(id) ? '' : String(id)
    void getcateList(id)
  }

  function selBrand(id: Id) {
    const { brandId } = searchParams
    const at = brandId.indexOf(String(id))
    if (at >= 0) brandId.splice(at, 1)
    else if (brandId.length >= MAX) toast('品牌最多选择五条')
    else brandId.push(String(id))
  }

  function selAttribude({ select_list, select_text_list }: Attribute, { attributeValue, valueId }: Value) {
    const at = select_text_list.indexOf(attributeValue)
    if (at >= 0) {
      select_list.splice(at, 1)
      select_text_list.splice(at, 1)
    } else if (select_list.length >= MAX) toast('属性值最多选择五条')
    else {
      select_list.push(valueId)
      select_text_list.push(attributeValue)
    }
  }

  function blurPrice(box: 'lowPrice' | 'highPrice') {
    searchParams[box] = roundPrice(searchParams[box])
  }

  function confirmSel() {
    searchParams.categoryIds = searchParams.cateId
    putBack = null
    open.value = false
    getGoodsList()
  }

  function resetSel() {
    leaveCategory()
    Object.assign(searchParams, { categoryIds: first, lowPrice: '', highPrice: '', brandId: [] })
    attributeList.value.forEach((row) => Object.assign(row, { select_list: [], select_text_list: [] }))
    open.value = false
    if (category && String(category) !== first) void getcateList(first)
    getGoodsList()
  }

  watch(open, (isOpen) => isOpen || leaveCategory())

  const attributes = computed(() => attributeList.value.flatMap((row) => row.select_list))
  const isActive = ref(false)

  /** Called whenever a list reloads. Highlights the filter button if the results are filtered. */
  function apply() {
    const { categoryIds, lowPrice, highPrice, brandId } = searchParams
    isActive.value =
      categoryIds !== first || !!lowPrice || !!highPrice || brandId.length > 0 || attributes.value.length > 0
  }

  return reactive({
    searchParams,
    open,
    cateList,
    brandList,
    attributeList,
    attributes,
    selectCateText: computed(() => names.get(`category ${searchParams.cateId}`) ?? ''),
    selectBrandText: computed(() => searchParams.brandId.map((id) => names.get(`brand ${id}`) ?? '')),
    active: isActive,
    apply,
    getcateList,
    toggleCateMask,
    selCat,
    selBrand,
    selAttribude,
    blurPrice,
    confirmSel,
    resetSel,
  })
}

export type Filter = ReturnType<typeof useFilter>
