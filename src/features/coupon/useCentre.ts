/*
 * Feeds the coupon centre: `choose` sets the tab, `query` turns it into the filter of the next
 * request, and the answer brings both the coupons and the category tabs. Choosing the member's own
 * coupons starts no request here.
 */
import { computed, ref, shallowRef } from 'vue'
import { couponCouponCenter, type CouponCategory } from '@/api/promotion/front/coupon'
import { usePage } from '@/platform/page'
import { requireLogin } from '@/utils/loginGate'
import { hasMorePages, usePagedList } from '@/utils/pagedList'

/**
 * Tabs that are not categories. They share `tab` with the category ids, which are turned into
 * strings.
 */
const SELECTED = '-1'
const ALL = '-2'
const MINE = '-3'

/** Tabs of the coupon centre (领券中心), and the coupons of the open tab. */
export function useCentre() {
  const page = usePage()
  const tab = ref(ALL)
  const isMine = computed(() => tab.value === MINE)
  const categories = shallowRef<CouponCategory[]>([])

  const tabs = computed(() => [
    { value: ALL, label: '全部' },
    { value: SELECTED, label: '精选' },
    { value: MINE, label: '我的墟券' },
    ...categories.value.map(({ categoryId, categoryName }) => ({ value: String(categoryId), label: categoryName })),
  ])

  const offers = usePagedList(couponCouponCenter, {
    // Tab '12' sends category '12', while ALL and SELECTED send no category.
    query: () => ({
      isSelected: tab.value === SELECTED,
      categoryId: tab.value === ALL || tab.value === SELECTED ? undefined : tab.value,
    }),
    onBottom: () => !isMine.value,
    read({ couponList, categoryList, pagination }) {
      categories.value = categoryList ?? []
      return { rows: couponList ?? [], hasMore: hasMorePages(pagination) }
    },
  })

  function choose(value: string) {
    // Checked first, so that a guest stays on the open tab.
    if (value === MINE && !requireLogin()) return
    // Must be set before the reload, whose `query` reads it.
    tab.value = value
    if (!isMine.value) void offers.reload()
    page.scrollTo(0)
  }

  return { tabs, tab, isMine, offers, choose }
}
