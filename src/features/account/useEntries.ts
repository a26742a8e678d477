/*
 * Supplies the tap handlers of the tab. Most pass through `asMember`, which checks the token at
 * the moment of the tap and either runs the action or asks for a login. `openService` maps an
 * entry's `to` to a chat, the matchmaker's workbench, an outside page or a plain route.
 */
import { computed } from 'vue'
import { MEMBER_INFO, type Service } from './entries'
import { token } from './useMemberCentre'
import { useMatchmakerEntry } from '@/features/matchmaking/shared/useMatchmakerEntry'
import { changeTab } from '@/features/seller/shared/side'
import { copyText } from '@/platform/clipboard'
import { router, usePage, type Address } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { useStore } from '@/store'
import { globalData } from '@/utils/globalData'
import { openChat } from '@/utils/openChat'
import { useSubmit } from '@/utils/submit'
import { askLogin } from '@/utils/loginGate'
import { openLogin } from '@/utils/login'

/** Handles taps on the entries of the "我的" tab. */
export function useEntries(state: { adminSerAvatar: string; adminSerName: string }) {
  const page = usePage()
  const store = useStore()
  const member = computed(() => store.userCenterData)

  /** Runs an action that needs a member. Guests are asked to sign in. */
  function asMember(act: () => void) {
    if (token()) act()
    else askLogin({ returnTo: page })
  }

  const navTo = (to: Address) => asMember(() => void router.navigate(to))
  const goMsg = () => asMember(() => void router.switchTab('/pages/chat/list'))
  const goSet = () => navTo('/user_middle/set/set')
  const goInfo = () => (token() ? navTo(MEMBER_INFO) : gotoLogin())

  const gotoLogin = () => openLogin({ returnTo: { path: page.path } })

  // Reads `state` on each call, because its name and avatar may load after the setup.
  const makeCall = () => openChat({ storeId: 0, storeLogo: state.adminSerAvatar, storeName: state.adminSerName })

  const goMatchmakerWorkbench = useMatchmakerEntry()

  function openService(to: Service['to']) {
    if (to === 'chat') return asMember(makeCall)
    if (to === 'matchmaker') return asMember(goMatchmakerWorkbench)
    // Named actions are handled first, so that only real addresses reach `navTo`. "base" is the
    // one target that opens without a login.
    if (to !== 'base') return navTo(to)
    const url = encodeURIComponent(`${globalData.myBaseUrl}?qelMobileType=app`)
    router.navigate({ path: '/pages/index/skip_to', query: { url } })
  }

  async function sellerOpt() {
    const { sellerUrl } = member.value
    const content = `请复制地址到电脑端操作:\n${sellerUrl}`
    if (!(await modal({ title: '温馨提示', content, confirmText: '复制' }))) return
    // The second handler turns a failed copy into a toast, so `sellerOpt` does not reject for it.
    await copyText(sellerUrl ?? '').then(
      () => toast('已复制到剪贴板'),
      () => toast('复制失败~'),
    )
  }

  const changeTabBefore = useSubmit(async () => {
    const content = '当前操作是在注册Selvaro商家网店，点击确认，即可注册账号'
    // Only members without a `vendorId` are asked, because the switch would register a shop
    // account for them. Declining ends here, before any request or change of the stored user type.
    if (!member.value.vendorId && !(await modal({ title: '温馨提示', content, confirmColor: '#FF5F39' }))) return
    await page.wait(changeTab())
  })

  // `asMember` wraps the whole switch, so a guest gets the login request instead of the
  // registration question.
  return { navTo, goMsg, goSet, goInfo, gotoLogin, openService, sellerOpt, switchSide: () => asMember(changeTabBefore) }
}
