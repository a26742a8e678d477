import { computed } from 'vue'
import { balanceRechargeGetMemberBalance } from '@/api/member/front/balanceRecharge'
import { settingGetSettings } from '@/api/system/front/setting'
import { device } from '@/platform/device'
import { storage } from '@/platform/storage'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { dataOf, ofSameMember } from '@/utils/request'
import { SWITCHES, walletOffers } from './rules'

/** The balance, which other pages read from storage, and what can be done with it. */
export function useWallet() {
  const store = useStore()

  const balance = useLoad(() => ofSameMember(dataOf(balanceRechargeGetMemberBalance())), {
    onShow: true,
    onLoad(record) {
      storage.set('MEMBER_BALANCE', record)
      store.setUserCenterData({ ...store.userCenterData, memberBalance: record.balanceAvailable })
    },
  })
  const switches = useLoad(() => dataOf(settingGetSettings({ names: SWITCHES }), []), { onShow: true })

  return {
    balance,
    offers: computed(() =>
      walletOffers(switches.data ?? [], { isIos: device.isIos, isVirtual: !!Number(store.userCenterData.isVirtually) }),
    ),
    retry: () => Promise.all([balance.reload(), switches.reload()]),
  }
}
