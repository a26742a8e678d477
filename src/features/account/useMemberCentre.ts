import { computed, reactive } from 'vue'
import { integralOrderOrderCount } from '@/api/integral/front/order'
import { memberGetInfo } from '@/api/member/front/member'
import { platformCoinSummary } from '@/api/promotion/front/platformCoin'
import { settingGetSettings } from '@/api/system/front/setting'
import { videoAuthorPersonPage } from '@/api/video/front/author'
import { videoSettingGetSettingList } from '@/api/video/front/setting'
import { useUnread } from '@/components/login/useUnread'
import { memberStorage, storage } from '@/platform/storage'
import { session, useStore } from '@/store'
import { globalData, isInCampusApp } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { MEMBER, saveClient } from '@/utils/push-event'
import { type Answer, dataOf, ofSameMember, type Report, rowsOf, sayNothing } from '@/utils/request'
import type { Centre } from './entries'

const SETTINGS = 'basic_site_phone,platform_customer_service_name,platform_customer_service_logo,spreader_is_enable'

export const token = () => session.token ?? ''

const ofNobody = () => ({
  pointOrderNums: 0,
  platformCoinAmount: undefined as number | undefined,
  authorInfo: {} as Centre['authorInfo'],
})
/** Storage keys for settings that decide which entries to show. Stored settings apply until new ones have loaded. */
const SWITCHES = 'memberCentreSwitches'
const AUTHOR = memberStorage('memberCentreAuthor')

/** Loads the member's data and the platform's settings for the "我的" tab. */
export function useMemberCentre() {
  const store = useStore()
  const state = reactive({
    ...ofNobody(),
    setting: {} as Centre['setting'],
    adminSerName: '',
    adminSerAvatar: '',
    adminSpreaderShow: '',
    ...storage.get<Pick<Centre, 'setting' | 'adminSpreaderShow'>>(SWITCHES),
    authorInfo: storage.get<Centre['authorInfo']>(AUTHOR) ?? {},
  })
  const keepSwitches = () =>
    storage.set(SWITCHES, { setting: state.setting, adminSpreaderShow: state.adminSpreaderShow })
  let shownFor = token()

  /** Loads a part of the member's data. Failures are not reported, because no tap of the user started the request. */
  const own = <Data>(ask: () => Promise<Answer<Data>>, onLoad: (data: NonNullable<Data> | null) => void) =>
    useLoad(() => ofSameMember(dataOf(ask(), null)), { immediate: false, report: sayNothing, onLoad })

  const unread = useUnread()
  const figures = [
    own(
      () => platformCoinSummary(),
      (coins) => (state.platformCoinAmount = Number(coins?.availableAmount) || 0),
    ),
    own(
      () => integralOrderOrderCount(),
      (count) => (state.pointOrderNums = Number(count) || 0),
    ),
    own(
      () => videoAuthorPersonPage(),
      (author) => {
        state.authorInfo = author ?? {}
        storage.set(AUTHOR, { roleType: author?.roleType })
      },
    ),
  ]
  const info = useLoad(() => ofSameMember(dataOf(memberGetInfo())), {
    immediate: false,
    report: sayNothing,
    onLoad(member) {
      if (member.memberId) saveClient(member.memberId, MEMBER)
      store.setUserCenterData({ ...member, msgNum: store.userCenterData.msgNum })
      void unread.reload()
    },
  })

  /** Reloads the member's data and waits for the member's record. If that record fails to load, calls `report`. */
  async function initData(report?: Report) {
    if (shownFor !== token()) Object.assign(state, ofNobody())
    shownFor = token()
    if (!shownFor) return
    figures.forEach((figure) => void figure.reload())
    await info.reload()
    if (info.failed) report?.(info.failure)
  }

  const switches = useLoad(() => rowsOf(videoSettingGetSettingList({ str: 'video_switch,live_switch' })), {
    immediate: false,
    report: sayNothing,
    onLoad(rows) {
      for (const { name, value } of rows) state.setting[name === 'video_switch' ? name : 'live_switch'] = String(value)
      keepSwitches()
    },
  })

  const settings = useLoad(() => dataOf(settingGetSettings({ names: SETTINGS })), {
    report: sayNothing,
    onLoad([, name, logo, spreader]) {
      Object.assign(state, { adminSerName: name ?? '', adminSerAvatar: logo ?? '', adminSpreaderShow: spreader ?? '' })
      keepSwitches()
    },
  })

  const stored = session.member
  const isKnown = !!storage.get(SWITCHES) && (!shownFor || 'hasPayPassword' in (stored ?? {}))
  if (stored && shownFor) store.setUserCenterData(stored)

  return {
    state,
    /** True on the first visit, until it is known which entries to show. */
    isComing: computed(() => !isKnown && [info, switches, settings, figures[2]].some(({ loading }) => loading)),
    centre: computed<Centre>(() => ({
      ...state,
      member: store.userCenterData,
      hasLogin: store.hasLogin,
      isCcb: !!globalData.ccbInfo?.ccbParamSJ,
      jBrenlow: isInCampusApp(),
    })),
    /** Whether the login has changed since the last refresh. */
    isOutdated: () => shownFor !== token(),
    initData,
    getSetting: () => switches.reload(),
  }
}
