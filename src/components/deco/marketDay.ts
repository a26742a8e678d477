import { shallowRef } from 'vue'
import { fairToday } from '@/api/promotion/front/fair'
import { miniRuntime } from '@/platform/miniProgram'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { dataOf, sayNothing } from '@/utils/request'
import { sites } from '@/utils/sites'

export interface FairDay {
  fairDay?: boolean
  fairName?: string
  fairLunarDateName?: string
}

const SHOPS = '/ad_active/store_search'
/** Opening of the fair (墟). Until then, every day counts as a market day (墟日). */
export const OPENING_MOMENT = new Date(2026, 10, 19).getTime()

export const getCurrentMiniAppId = ({ openWxId, mpAppId }: { openWxId?: string; mpAppId?: string }): string =>
  openWxId || mpAppId || miniRuntime.appId() || storage.get('OPEN_WX_ID') || ''

/** Opens the shops of a market, or a notice (`MarketNotice`) if today is no market day. */
export function useMarketDay(host: { openWxId?: string; mpAppId?: string }) {
  /** The market that is closed today, while the notice about it is open. */
  const todayData = shallowRef<FairDay | null>(null)

  async function open() {
    const id = getCurrentMiniAppId(host)
    if (!id || id === sites.miniAppId) return void router.navigate(SHOPS)
    const toShops = () => void router.navigate({ path: SHOPS, query: { openWxId: id } })
    if (Date.now() < OPENING_MOMENT) return toShops()
    const page = router.current
    const today = await page.wait(dataOf<FairDay | null, FairDay>(fairToday({ miniAppId: id }), {})).catch(sayNothing)
    if (router.current !== page) return
    if (today && !today.fairDay) todayData.value = today
    else toShops()
  }

  return { todayData, open }
}
