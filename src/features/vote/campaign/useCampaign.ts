/*
 * Holds the state and actions of a campaign's page. One load of the campaign drives the rest: its
 * record is stored for the application pages, and its arrival starts the ranking lists. The
 * ranking in turn renews only the vote figures inside that record. Pulling down or a change of
 * member reloads the campaign and, through it, the lists.
 */
import { ref, shallowRef, watch } from 'vue'
import { voteApplicationAddVisitLog, type VoteApplication } from '@/api/school/front/voteApplication'
import { useRanking, visitor } from '@/components/deco/vote/ranking'
import { pathOf, type Shared } from '@/components/deco/vote/sharing'
import { router, usePage } from '@/platform/page'
import appEvent, { hostRecord } from '@/utils/app-event'
import { toHostOrBack } from '@/utils/hostReturn'
import { useLoad, type Load } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { sayNothing } from '@/utils/request'
import { fetchCampaign, keepCampaign } from '../campaignRecord'
import type { Campaign } from '../rules'
import { storedMemberId, useVisit } from '../visit'

export function useCampaign() {
  const page = usePage()
  const visit = useVisit()
  const { activityId } = visit
  const whole: Shared = { activityId }
  const shared = shallowRef<Shared | null>(null)
  const showsRemoved = ref(false)

  // The application pages must not use another campaign's times.
  keepCampaign(undefined)
  const campaign: Load<Campaign> = useLoad(() => fetchCampaign(activityId), {
    onLoad(record) {
      keepCampaign(record)
      page.setTitle(record.activityName)
      showsRemoved.value = !!record.downApplicationList?.length
      // A campaign with `deleteState` 1 gets no lists. `ranking` is declared further down, which
      // works because the record only arrives after an asynchronous fetch.
      if (record.deleteState !== 1) void ranking.lists.reload({ keep: ranking.lists.rows.length > 0 })
    },
  })

  const ranking = useRanking({
    activityId,
    awards: () => (campaign.data?.voteRewardList ?? []).map(({ id, rewardName }) => ({ rewardId: id, rewardName })),
    async renewFigures() {
      // Fetch directly instead of calling `campaign.reload()`, whose `onLoad` would reload the
      // lists again. Only three figures are copied, and nothing happens before the first load has
      // delivered a record.
      const { voteNum, voterNum, subjectNum } = await fetchCampaign(activityId)
      campaign.data &&= { ...campaign.data, voteNum, voterNum, subjectNum }
    },
    report: sayNothing,
  })

  watch(storedMemberId, () => campaign.reload())
  page.on('pullDown', () => campaign.reload())
  page.on('share', () => ({
    title: campaign.data?.activityName,
    imageUrl: campaign.data?.shareImg,
    path: `/${pathOf(whole)}`,
  }))

  if (visit.source.platform) appEvent.isLogin((inHost) => inHost && !isSignedIn() && appEvent.getSecretKey())
  if (storedMemberId()) voteApplicationAddVisitLog({ activityId: Number(activityId), ...visitor('') }).catch(sayNothing)

  return {
    campaign,
    ranking,
    shared,
    showsRemoved,
    canShare: visit.canShare,
    onSharePage: () => void (shared.value = whole),

    goDetails({ applicationId }: VoteApplication) {
      router.navigate({ path: '/vote/details/index', query: { activityId, applicationId, app: visit.query.app } })
    },

    // The order of the checks matters. A guest with a host record is sent to the host's login
    // first, then `handsOff` may take over. Only after that does this app's own login count. A
    // visitor can be a member without being signed in here, which is why `isMember` has a branch
    // of its own.
    async goApplication() {
      showsRemoved.value = false
      const host = hostRecord()
      if (host && !isSignedIn()) return appEvent.goAppLogin(host)
      if (visit.handsOff(whole)) return
      if (isSignedIn()) {
        // The next page reads the application period. A campaign opened by an ad may have replaced the record.
        keepCampaign(campaign.data)
        router.redirect({ path: '/vote/application/index', query: { activityId } })
      } else if (await visit.isMember()) visit.onLogin()
      else void visit.askLogin('报名')
    },

    onBack: () => (!hostRecord() && appEvent.isInHostApp() ? appEvent.closeWebView() : toHostOrBack()),
  }
}
