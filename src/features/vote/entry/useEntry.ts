/*
 * Runs the page of a single entry, from loading to the tap on the vote button. Campaign, entry and
 * votes load one after the other, because each step prepares the next: the campaign sets the watch
 * rule, and the entry decides whether awards start ticked. `useVoting` and `useWatching` do the
 * actual work. This code connects them and decides whether a tap becomes a vote, a message or a
 * login.
 */
import { shallowRef, watch } from 'vue'
import { shareWechat } from '@/api/school/front/share'
import { voteApplicationAddVisitLog, voteApplicationGetApplicationDetail } from '@/api/school/front/voteApplication'
import { visitor } from '@/components/deco/vote/ranking'
import { idsOf, pathOf, type Shared } from '@/components/deco/vote/sharing'
import { router, usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import appEvent from '@/utils/app-event'
import { isInCampusApp } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { $back } from '@/utils/navigation'
import { dataOf, isFromBackend, reportFailure, sayNothing, type Refusal } from '@/utils/request'
import { fetchCampaign, keepCampaign } from '../campaignRecord'
import type { Campaign } from '../rules'
import { storedMemberId, useVisit } from '../visit'
import { useVoting } from './useVoting'
import { useWatching } from './useWatching'
import { voteObstacle } from './voteState'

export function useEntry() {
  const page = usePage()
  const visit = useVisit()
  const { activityId, applicationId } = visit
  const ids = { activityId, applicationId }
  const campaign = shallowRef<Campaign>()
  const watching = useWatching(applicationId)
  // `entry` is declared further down. The function is only called when votes are loaded, and
  // `loadVotes` runs after the entry has arrived.
  const voting = useVoting(ids, (): boolean => entry.data?.isAllReward === 1, watching.reported)

  /** Loads the campaign. After a refusal or a response without a campaign, the entry is shown without it. */
  async function loadCampaign() {
    try {
      campaign.value = await fetchCampaign(activityId)
      keepCampaign(campaign.value)
      watching.takeRule(campaign.value)
    } catch (failure) {
      // Other failures are thrown on to `entry`, whose load then ends before the details are
      // requested.
      if (!isFromBackend(failure) && (failure as Refusal).code !== 200) throw failure
      reportFailure(failure)
    }
  }

  async function loadVotes() {
    await voting.reset()
    if (!storedMemberId()) return
    const visited = { activityId: Number(activityId), applicationId: Number(applicationId) }
    voteApplicationAddVisitLog({ ...visited, ...visitor() }).catch(sayNothing)
  }

  const entry = useLoad(
    async () => {
      await loadCampaign()
      return dataOf(voteApplicationGetApplicationDetail({ applicationId }))
    },
    { onLoad: () => void loadVotes() },
  )
  // Reload after a login: a guest only sees the general number of votes, not the member's votes left.
  watch(storedMemberId, () => entry.data && voting.reset('ticks'))

  const shareTexts = useLoad(() => dataOf(shareWechat(idsOf(ids))), { report: sayNothing })
  // A function, so that sharing uses what is known at that moment: the entry's own name and
  // picture serve until the backend's texts arrive, or for good if that request fails.
  const texts = () =>
    shareTexts.data ?? {
      title: entry.data?.subjectName ?? '',
      subtitle: '',
      image: entry.data?.coverImg || entry.data?.signImgList?.[0]?.img || '',
    }
  const own: Shared = { ...ids, texts }
  const shared = shallowRef<Shared | null>(null)
  page.on('share', () => ({ title: texts().title, imageUrl: texts().image, path: `/${pathOf(ids)}` }))

  // Needs loaded votes. The watch tip comes before the login, so a guest is told to watch first,
  // and that time counts after the login. With no votes left the tip is skipped and `voteObstacle`
  // can answer instead. `isMember` may hold without a login to this app, so `isSignedIn` is tested
  // once more before the vote is sent.
  async function onVote() {
    const tip = entry.data?.signVideo && !voting.voteInfo.data!.disabledCheckedAll && watching.tip()
    if (tip) return void (voting.message.value = { title: '温馨提示', text: tip })
    if (visit.handsOff(ids)) return
    if (!(await visit.isMember())) return visit.askLogin('投票')
    visit.onLogin()
    const obstacle = voteObstacle(voting.voteInfo.data!, campaign.value ?? {}, serverNow())
    if (obstacle) voting.message.value = { text: obstacle }
    else if (isSignedIn()) void voting.onVoteSubmit()
  }

  return {
    ...voting,
    campaign,
    entry,
    shared,
    playerListeners: watching.listeners,
    canShare: visit.canShare,
    hasShareIcon: visit.canShare && !isInCampusApp(),
    onShare: () => void (shared.value = own),
    onVote,
    // On the first page inside a host app there is no earlier page to return to, so the web view
    // is closed.
    onBack: () => (router.pages.length === 1 && appEvent.isInHostApp() ? appEvent.closeWebView() : $back()),
  }
}
