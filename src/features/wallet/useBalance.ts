/*
 * Fetches the balance again on show and writes each loaded record to two places, device storage
 * and the store, so that pages can read it without a request of their own.
 */
import { balanceRechargeGetMemberBalance } from '@/api/member/front/balanceRecharge'
import { storage } from '@/platform/storage'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { dataOf, ofSameMember, type Report } from '@/utils/request'

/** Loads the member's balance, and stores it for other pages. */
export function useBalance({ report }: { report?: Report } = {}) {
  const store = useStore()
  return useLoad(() => ofSameMember(dataOf(balanceRechargeGetMemberBalance())), {
    onShow: true,
    report,
    onLoad(record) {
      storage.set('MEMBER_BALANCE', record)
      // Spreads the old data, so that the other user center fields survive.
      store.setUserCenterData({ ...store.userCenterData, memberBalance: record.balanceAvailable })
    },
  })
}
