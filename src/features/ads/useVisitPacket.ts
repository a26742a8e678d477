import { ref, shallowRef } from 'vue'
import { adLotteryCheckClaimStatus, type AdDetail } from '@/api/promotion/front/adLottery'
import { adRuleFair, type AdRule } from '@/api/promotion/front/adRule'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { $back } from '@/utils/navigation'
import { dataOf, isFromBackend, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { couponLines, DETAIL, detailState } from './rules'
import { useAdLottery } from './useAdLottery'

const SHOP = '/standard/store/shopHomePage'
const FADE_MS = 300

/** Provides the page of a red packet (探店红包). A member joins by watching the video to its end. */
export function useVisitPacket() {
  const page = usePage()
  const popup = ref<'' | 'leave' | 'joined' | 'result'>('')
  const rule = shallowRef<AdRule>()
  const isLookSeconds = ref(false)
  let alreadyWatched = false
  let hasLoadAdRule = false

  const { id, detail, notice, join, report } = useAdLottery({
    pauseMs: 1000,
    onJoined() {
      // The key contains the member's id, so it may stay stored after a logout.
      storage.set(flagKey(), { hasWatched: true, memberId: memberId(), activityId: id })
      popup.value = 'joined'
    },
    onLoad(ad) {
      // An ad with a coupon has its own page. Some links open it here.
      if (couponLines(ad).length)
        return page.later(0, () => router.redirect({ path: '/ad_active/detail', query: { id } }))
      if (!hasLoadAdRule) void loadRule(ad.fairId)
      if (ad.frontStatus === DETAIL.drawn) void claim.reload()
    },
  })
  const claim = useLoad(() => dataOf(adLotteryCheckClaimStatus({ adLotteryId: id }), {}), {
    immediate: false,
    report,
    onLoad() {
      if (detail.data?.isJoin !== 1) return
      // Let the popup "参与成功" fade out first.
      const wait = popup.value ? FADE_MS : 0
      popup.value = ''
      page.timeout(() => (popup.value = 'result'), wait)
    },
  })

  const memberId = () => session.member?.memberId ?? ''
  const flagKey = () => `watched_status_${memberId()}_${id}`
  page.on('show', () => {
    if (storage.get<{ hasWatched?: boolean }>(flagKey())?.hasWatched) isLookSeconds.value = alreadyWatched = true
  })

  async function loadRule(fairId?: Id) {
    hasLoadAdRule = true
    try {
      rule.value = await dataOf(adRuleFair(fairId ? { fairId } : {}), undefined)
    } catch (failure) {
      hasLoadAdRule = isFromBackend(failure)
      sayNothing(failure)
    }
  }

  const canJoin = ({ data } = detail) =>
    !!data && !alreadyWatched && data.isJoin !== 1 && data.frontStatus !== DETAIL.upcoming && !detailState(data).closed

  function onEnded() {
    isLookSeconds.value = true
    if (!canJoin()) return
    // Leave the full screen, because the video would hide the result.
    if (document.fullscreenElement) document.exitFullscreen().catch(() => {})
    void join()
  }

  /** Handles the main button: loads the draw's result, joins after the video, or asks to watch it. */
  function goOn(ad: AdDetail) {
    if (ad.frontStatus === DETAIL.drawn) void page.wait(claim.reload())
    else if (isLookSeconds.value) void join()
    else notice.value = '请看完视频后，方可参与活动！'
  }

  function leave() {
    if (canJoin() && !isLookSeconds.value) popup.value = 'leave'
    else $back()
  }

  /** Opens the shop, or goes back if its page is directly below. */
  function toShop() {
    const vid = String(detail.data!.storeId)
    const isBelow = router.below?.path === SHOP && router.below.query.vid === vid
    if (isBelow) $back()
    else router.redirect({ path: SHOP, query: { vid } })
  }

  function toWallet() {
    router.switchTab('/pages/index/index')
    // Do not use `page.timeout()`: this page has closed by then, and its timers with it.
    setTimeout(() => router.navigate('/scoutingRedPacket/myScoutingRedPacket'), 200)
  }

  return { detail, notice, rule, claim, popup, isLookSeconds, onEnded, goOn, leave, toShop, toWallet }
}
