import { computed, reactive } from 'vue'
import { chatUnReadMsgNum } from '@/api/helpdesk/front/chat'
import { integralOrderOrderCount } from '@/api/integral/front/order'
import { memberGetInfo } from '@/api/member/front/member'
import { platformCoinSummary } from '@/api/promotion/front/platformCoin'
import { settingGetSettings } from '@/api/system/front/setting'
import { videoAuthorPersonPage } from '@/api/video/front/author'
import { videoSettingGetSettingList } from '@/api/video/front/setting'
import { storage } from '@/platform/storage'
import { useStore } from '@/store'
import { globalData } from '@/utils/globalData'
import { MEMBER, saveClient } from '@/utils/push-event'
import { isOk, type Answer } from '@/utils/request'
import type { Centre } from './entries'

const SETTINGS = 'basic_site_phone,platform_customer_service_name,platform_customer_service_logo,spreader_is_enable'

const nothing = () => undefined
export const token = () => storage.get<string>('USER_ACCESS_TOKEN') ?? ''

const ofNobody = () => ({ pointOrderNums: 0, platformCoinAmount: 0, authorInfo: {} as Centre['authorInfo'] })

/** What the "我的" tab shows of the member, and of the platform's settings. */
export function useMemberCentre() {
  const store = useStore()
  const state = reactive({
    ...ofNobody(),
    setting: {} as Centre['setting'],
    adminSerName: '',
    adminSerAvatar: '',
    adminSpreaderShow: '',
  })
  let shownFor = token()

  /** Takes a good answer, unless somebody else is signed in by then. */
  async function read<T>(call: Promise<Answer<T>>, take: (data: T) => void) {
    const own = token()
    const answer = await call.catch(nothing)
    if (isOk(answer) && own === token()) take(answer!.data)
  }

  async function getInfo() {
    const own = token()
    const answer = await memberGetInfo()
    if (own !== token()) return
    if (!isOk(answer)) throw answer
    const { data } = answer
    if (data.memberId) saveClient(data.memberId, MEMBER)
    store.setUserCenterData({ ...data, msgNum: store.userCenterData.msgNum })
    const unread = await chatUnReadMsgNum().catch(nothing)
    if (own === token())
      store.setUserCenterData({ ...store.userCenterData, msgNum: isOk(unread) ? unread!.data : undefined })
  }

  /** Ends when the member's record is there; fails when it was refused or did not come. */
  async function initData() {
    if (shownFor !== token()) Object.assign(state, ofNobody())
    shownFor = token()
    if (!shownFor) return
    void read(platformCoinSummary(), (data) => data && (state.platformCoinAmount = Number(data.availableAmount) || 0))
    void read(integralOrderOrderCount(), (count) => (state.pointOrderNums = Number(count) || 0))
    void read(videoAuthorPersonPage(), (data) => (state.authorInfo = data ?? {}))
    await getInfo()
  }

  const getSetting = () =>
    read(videoSettingGetSettingList({ str: 'video_switch,live_switch' }), (rows) => {
      for (const { name, value } of rows) state.setting[name === 'video_switch' ? name : 'live_switch'] = String(value)
    })

  const getSysSetting = () =>
    read(settingGetSettings({ names: SETTINGS }), ([, name, logo, spreader]) => {
      Object.assign(state, { adminSerName: name ?? '', adminSerAvatar: logo ?? '', adminSpreaderShow: spreader ?? '' })
    })

  const stored = storage.get('USER_INFO')
  if (stored && shownFor) store.setUserCenterData(stored)

  return {
    state,
    centre: computed<Centre>(() => ({
      ...state,
      member: store.userCenterData,
      hasLogin: store.hasLogin,
      isCcb: !!globalData.ccbInfo?.ccbParamSJ,
      jBrenlow: !!Number(globalData.jBrenlow),
    })),
    /** Somebody signed in or out elsewhere since the last refresh. */
    isOutdated: () => shownFor !== token(),
    initData,
    getSetting,
    getSysSetting,
  }
}
