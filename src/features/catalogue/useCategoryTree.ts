import { computed, reactive, ref, shallowRef } from 'vue'
import type { GoodsInfo } from '@/api/goods/front/goods'
import {
  goodsCategoryInitGetCategoryGoods,
  goodsCategoryInitGetCategoryInitTree,
  type TreeCategory,
} from '@/api/goods/front/goodsCategoryInit'
import type { Page } from '@/platform/page'
import { usePagedList, type PagedList } from '@/utils/pagedList'
import { rowsOf } from '@/utils/request'

export type SortField = 'actual_sales' | 'goods_price'

/** The platform's category tree, with the goods of the selected second-level category. */
export function useCategoryTree(page: Page) {
  const topCategoryData = shallowRef<TreeCategory[]>([])
  const currentTopIndex = ref(0)
  const currentLeftIndex = ref(0)
  const top = computed(() => topCategoryData.value[currentTopIndex.value])
  const initLeftData = computed(() => top.value?.children ?? [])
  const categoryInitId = computed(() => initLeftData.value[currentLeftIndex.value]?.id)

  const sort = reactive({
    sortField: '' as SortField | '',
    sortOrder: 'asc' as 'asc' | 'desc',
    /** True after a change of category: the bar then highlights no order, although the chosen one still applies. */
    showSort: true,
  })

  let total = 0

  const goods: PagedList<GoodsInfo> = usePagedList(
    (paging) =>
      goodsCategoryInitGetCategoryGoods({
        categoryInitId: categoryInitId.value!,
        ...paging,
        sort: sort.sortField && `${sort.sortField} ${sort.sortOrder}`,
        // The backend leaves out the goods that are named here.
        goodsIds: paging.current > 1 ? goods.rows.map(({ goodsId }) => goodsId).join() : '',
      }),
    {
      immediate: false,
      // No background reload of goods: a page's request would name them, and the response would leave them out.
      renews: () => !goods.rows.length,
      read(data, { current }) {
        const rows = data?.list ?? []
        if (current === 1) total = Number(data?.pagination?.total) || 0
        const before = current === 1 ? 0 : goods.rows.length
        return { rows, hasMore: rows.length > 0 && before + rows.length < total }
      },
    },
  )

  function getGoodsList() {
    goods.reset()
    page.scrollTo(0)
    if (categoryInitId.value) void goods.reload()
  }

  function enterCategory() {
    sort.showSort = true
    getGoodsList()
  }

  function selectCategory(index: number) {
    currentTopIndex.value = index
    currentLeftIndex.value = 0
    enterCategory()
  }

  function switchTopCategory(index: number) {
    if (index !== currentTopIndex.value) selectCategory(index)
  }

  function switchLeftCategory(index: number) {
    if (index === currentLeftIndex.value) return
    currentLeftIndex.value = index
    enterCategory()
  }

  function handleSort(field: SortField) {
    const again = field === sort.sortField
    sort.sortOrder = again && sort.sortOrder === 'asc' ? 'desc' : 'asc'
    sort.sortField = field
    sort.showSort = false
    getGoodsList()
  }

  async function getCategoryInitTree() {
    const data = await rowsOf(goodsCategoryInitGetCategoryInitTree())
    if (!data.length) return
    topCategoryData.value = data
    sort.sortField = ''
    selectCategory(0)
  }

  return reactive({
    topCategoryData,
    currentTopIndex,
    top,
    initLeftData,
    currentLeftIndex,
    sort,
    goods,
    switchTopCategory,
    selectCategory,
    switchLeftCategory,
    handleSort,
    getCategoryInitTree,
  })
}

export type CategoryTree = ReturnType<typeof useCategoryTree>
