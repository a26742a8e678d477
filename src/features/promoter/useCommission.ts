import { computed, ref } from 'vue'
import {
  spreaderOrderInfoList,
  spreaderOrderInfoSumCommission,
  type PromoterOrders,
} from '@/api/spreader/front/spreaderOrderInfo'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import type { Amount } from '@/utils/types'
import { isNoPromoter } from './zone'

export const PERIODS = ['今日', '昨天', '本月', '上月', '自定义'].map((label, at) => ({ value: at + 1, label }))
export const CUSTOM = 5

export function useCommission() {
  const period = ref(1)
  const start = ref('')
  const end = ref('')

  const sum = useLoad(() => dataOf(spreaderOrderInfoSumCommission(), 0), { report: sayNothing })
  const orders = useLoad<PromoterOrders>(async () => {
    const isOwn = period.value === CUSTOM
    if (isOwn && !(start.value && end.value)) return {}
    const when = isOwn
      ? { startTime: `${start.value} 00:00:00`, endTime: `${end.value} 23:59:59` }
      : { timeState: period.value }
    return dataOf(spreaderOrderInfoList({ current: 1, pageSize: 10000, ...when }), {})
  })

  function load() {
    if (period.value !== CUSTOM) start.value = end.value = ''
    void orders.reload({ keep: false })
  }

  /** Shows "--" until the orders have loaded. */
  const known = (figure?: Amount | null) => (orders.data ? (figure ?? 0) : '--')
  const figures = computed(() => [
    { label: '已收入', value: `¥${known(orders.data?.income)}` },
    { label: '预计收入', value: `¥${known(orders.data?.expectIncome)}` },
    { label: '订单数', value: known(orders.data?.spreaderOrderNum) },
    { label: '邀请新用户', value: known(orders.data?.inviteNewSpreaderNum) },
  ])
  const isBarred = computed(() => orders.failed && isNoPromoter(orders.failure))

  return { period, start, end, sum, orders, figures, isBarred, load }
}
