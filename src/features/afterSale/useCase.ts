import { computed } from 'vue'
import { afterSaleDetail, afterSaleReplacementDetail } from '@/api/business/front/afterSale'
import { usePage } from '@/platform/page'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import { viewOf } from './rules'

/** Loads the after-sale case of the page. `view` says what the member may see and do. */
export function useCase(isExchange = false) {
  const { afsSn = '' } = usePage().query
  const load = useLoad(() => dataOf((isExchange ? afterSaleReplacementDetail : afterSaleDetail)({ afsSn })), {
    onShow: true,
  })
  const view = computed(() => (load.data ? viewOf(load.data, session.memberId) : { amounts: false, actions: false }))
  return { afsSn, load, view }
}
