import { computed } from 'vue'
import { afterSaleDetail, afterSaleReplacementDetail } from '@/api/business/front/afterSale'
import { usePage } from '@/platform/page'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import { viewOf } from './rules'

/** The case that the page's query names, and what this member may see and do of it. */
export function useCase(isExchange = false) {
  const { afsSn = '' } = usePage().query
  const load = useLoad(() => dataOf((isExchange ? afterSaleReplacementDetail : afterSaleDetail)({ afsSn })), {
    onShow: true,
  })
  const view = computed(() => (load.data ? viewOf(load.data, session.memberId) : { amounts: false, actions: false }))
  return { afsSn, load, view }
}
