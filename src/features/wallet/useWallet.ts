/*
 * Combines two independent loads, the balance and the setting switches, and derives the offers
 * from the switches, the device and the member's data in the store.
 */
import { computed } from 'vue'
import { settingGetSettings } from '@/api/system/front/setting'
import { device } from '@/platform/device'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { rowsOf } from '@/utils/request'
import { SWITCHES, walletOffers } from './rules'
import { useBalance } from './useBalance'

/** Loads the balance, and which functions of the wallet are available. */
export function useWallet() {
  const store = useStore()

  const balance = useBalance()
  const switches = useLoad(() => rowsOf(settingGetSettings({ names: SWITCHES })), { onShow: true })

  // `offers` is computed, so it starts with everything off and follows the switches and the store.
  return {
    balance,
    switches,
    offers: computed(() =>
      walletOffers(switches.data ?? [], { isIos: device.isIos, isVirtual: !!Number(store.userCenterData.isVirtually) }),
    ),
    retry: () => Promise.all([balance.reload(), switches.reload()]),
  }
}
