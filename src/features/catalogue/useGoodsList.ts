import { computed, reactive, ref } from 'vue'
import { goodsGoodsList } from '@/api/goods/front/goods'
import { storeList, type StoreInfo } from '@/api/seller/front/store'
import { bus, type Page } from '@/platform/page'
import { hasMorePages, usePagedList, type PagedList } from '@/utils/pagedList'
import { accepted } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { goodsRequest, readSearch, STORES, storeRequest, turnPrices } from './rules'
import { useFilter } from './useFilter'

/** A shop with its index in the list. The shop's page sends that index back when the follow count changes. */
type PlacedStore = StoreInfo & { store_index: number }

/** The search results for the page's query: goods in the chosen order, or shops. */
export function useGoodsList(page: Page) {
  const { query } = page
  const searchParams = reactive(readSearch(query))
  const filterIndex = ref(0)
  const seleindex = ref(0)
  const showStoreList = computed(() => filterIndex.value === STORES)
  const filter = useFilter(searchParams, getGoodsList)

  function asked() {
    turnPrices(searchParams)
    filter.apply()
    const params = { ...searchParams, brandId: [...searchParams.brandId] }
    return { params, sort: filterIndex.value, attributes: filter.attributes }
  }

  const goods = usePagedList(
    async ({ current, pageSize, params, sort, attributes }) => {
      const data = goodsRequest(params, query, { current, pageSize, sort, attributes })
      const answer = await accepted(goodsGoodsList(data))
      ryxStatEvent({ behaviorType: 'sea' }, { keyword: data.keyword })
      return answer
    },
    { query: asked, onBottom: () => !showStoreList.value },
  )

  const stores: PagedList<PlacedStore> = usePagedList(
    ({ params, ...paging }) => storeList(storeRequest(params, paging)),
    {
      query: asked,
      immediate: false,
      onBottom: () => showStoreList.value,
      read({ list, pagination }, { current, pageSize }) {
        const before = (current - 1) * pageSize
        return {
          rows: (list ?? []).map((store, at) => reactive({ ...store, store_index: before + at })),
          hasMore: hasMorePages(pagination),
        }
      },
    },
  )
  bus.on('uploadCollect', ({ index, state }: { index: number | string; state: boolean }) => {
    const store = stores.rows[Number(index)]
    if (store) store.followNumber = Number(store.followNumber) + (state ? 1 : -1)
  })

  function fromStart(list: PagedList) {
    list.reset()
    return list.reload()
  }

  function getGoodsList() {
    void fromStart(goods)
  }

  function tabClick(code: number) {
    if (code === filterIndex.value) return
    filterIndex.value = code
    goods.reset()
    void fromStart(showStoreList.value ? stores : goods)
  }

  function changeSort(code: number) {
    seleindex.value = filterIndex.value = code
    getGoodsList()
  }

  if (searchParams.categoryIds && !query.source) void filter.getcateList(searchParams.categoryIds)
  page.on('pullDown', () => (showStoreList.value ? stores : goods).reload({ keep: true }))

  return { searchParams, filterIndex, seleindex, showStoreList, filter, goods, stores, tabClick, changeSort }
}
