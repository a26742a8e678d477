/*
 * Runs an ad's page on top of `useAdLottery`, adding the winners, the video's progress and the
 * follow button. Each loaded ad either redirects, loads its winners or just waits for a tap. The
 * player's callbacks record the progress, and `handleParticipate` checks it together with the
 * loaded ad before it joins.
 */
import { ref } from 'vue'
import { followStoreEdit } from '@/api/member/front/followStore'
import { adLotteryWinningList } from '@/api/promotion/front/adLottery'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { accepted, reportAs, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { couponLines, DETAIL, secondsToWatch } from './rules'
import { useAdLottery } from './useAdLottery'

/** Provides an ad's page. To join, a member follows the shop and watches enough of the video. */
export function useVideoAd() {
  const page = usePage()
  const { id, detail, notice, join, report } = useAdLottery({
    pauseMs: 1500,
    onJoined: ({ msg }) => toast(msg ?? '', { duration: 1500 }),
    onLoad(ad) {
      // An ad without a coupon is a red packet, which has its own page. Some links open it here.
      if (!couponLines(ad).length)
        return page.later(0, () => router.redirect({ path: '/ad_active/redPacket_detail', query: { id } }))
      // `winners` is declared further down. That works because the ad arrives only after the setup
      // has run.
      if (ad.frontStatus === DETAIL.drawn) void winners.reload()
    },
  })
  const winners = useLoad(() => rowsOf(adLotteryWinningList({ adLotteryId: id })), { immediate: false, report })
  const showFollowBtn = ref(false)
  let videoAllTime = 0
  let isLookSeconds = false

  const player = {
    duration: (seconds: number) => (videoAllTime = seconds),
    time(seconds: number) {
      // Once true, it stays true, so rewinding takes nothing away. Part seconds do not count: if
      // 15 are needed, 14.9 is too early.
      isLookSeconds ||= Math.floor(seconds) >= secondsToWatch(detail.data?.watchSecondsRequired, videoAllTime)
    },
  }

  function handleParticipate() {
    const ad = detail.data
    if (ad?.frontStatus !== DETAIL.open) return
    if (!ad.isFllowStore) showFollowBtn.value = true
    else if (!isLookSeconds) notice.value = `请观看${ad.watchSecondsRequired ?? 0}秒视频后，方可参与活动！`
    else void join()
  }

  const handleFollowStore = useSubmit(
    async () => {
      const { msg } = await page.wait(accepted(followStoreEdit({ storeIds: detail.data!.storeId, isCollect: true })))
      showFollowBtn.value = false
      toast(msg ?? '')
      // `handleParticipate` reads `isFllowStore` from the loaded ad, so without this reload the
      // next tap would ask to follow again.
      await page.wait(detail.reload())
    },
    { report: reportAs({ lost: '网络错误' }) },
  )

  return { id, detail, notice, winners, player, showFollowBtn, handleParticipate, handleFollowStore }
}
