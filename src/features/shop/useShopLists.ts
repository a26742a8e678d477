/*
 * Keeps the chosen view of a shop's home and loads the list that belongs to it. `shown` derives
 * the list's name from `view`, and is undefined for a decoration without goods below it. Tabs,
 * bottom bar and first view all go through `show`, which sets the view and then reloads its list.
 */
import { computed, ref, shallowRef } from 'vue'
import { goodsGoodsList, goodsNewGoods } from '@/api/goods/front/goods'
import { couponStoreCouponList } from '@/api/promotion/front/coupon'
import { storeStoreCategory } from '@/api/seller/front/store'
import { FIRST_SORTING, sortOf, type Sorting } from '@/components/shop/shelf'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { usePagedList } from '@/utils/pagedList'
import { rowsOf, sayNothing } from '@/utils/request'
import { goodsFilter, type ShopEntry } from './rules'
import { firstView, listOf, viewOfBar, type Bar, type Tab, type View } from './views'

/** Switches between the views of a shop's home and loads their lists. */
export function useShopLists(entry: ShopEntry, isDecorated: () => boolean) {
  const page = usePage()
  const { vid: storeId, keyword } = entry
  const view = shallowRef<View>({ bar: 'home', tab: 'deco' })
  const shown = computed(() => listOf(view.value))
  const sorting = shallowRef(FIRST_SORTING)

  // Ties the bottom of the page to the list on screen, so that hidden lists do not react to it.
  const whileShown = (name: Tab) => ({ immediate: false, onBottom: () => shown.value === name })
  const lists = {
    goods: usePagedList((asked) => goodsGoodsList({ ...asked }), {
      ...whileShown('goods'),
      // A function, so that the sorting is read when the query is built and not during setup.
      query: () => ({ ...goodsFilter(entry), sort: sortOf(sorting.value) }),
      report: sayNothing,
    }),
    new: usePagedList(goodsNewGoods, { ...whileShown('new'), query: () => ({ storeId, keyword }) }),
    coupons: usePagedList(couponStoreCouponList, { ...whileShown('coupons'), query: () => ({ storeId }) }),
    categories: useLoad(() => rowsOf(storeStoreCategory({ storeId })), { immediate: false }),
  }

  // Categories are not a paged list. Reaching the bottom reloads them, but only after a first load
  // has given data.
  page.on('bottom', () => {
    const { data, loading, reload } = lists.categories
    if (shown.value === 'categories' && data && !loading) void reload()
  })

  function show(next: View) {
    view.value = next
    // Goods that are already loaded stay when they appear below the decoration: with 20 rows
    // nothing is requested, with 0 rows the list loads. The view must be set before, since `shown`
    // depends on it.
    const hasGoods = next.goodsBelow && lists.goods.rows.length
    if (shown.value && !hasGoods) void lists[shown.value].reload()
  }

  return {
    view,
    shown,
    lists,
    sorting,
    wide: ref(false),

    /** Opens the first view, unless the user has already chosen another entry of the bottom bar. */
    showFirstView: () => void (view.value.bar === 'home' && show(firstView(isDecorated(), entry.opensOnGoods))),
    chooseTab: (tab: Tab) => show({ bar: 'home', tab }),

    chooseBar(bar: Bar) {
      page.scrollTo(0)
      // Tapping the current entry only scrolls to the top, without a reload.
      if (bar !== view.value.bar) show(viewOfBar(bar, isDecorated()))
    },

    sortBy(next: Sorting) {
      sorting.value = next
      page.scrollTo(0)
      void lists.goods.reload({ keep: true })
    },
  }
}
