import { computed, reactive } from 'vue'
import { RETURN_AFTER_ACTIVATE } from '@/api/matchmakingCall'
import { inheritActivate, register } from '@/api/zozorazor/ly'
import type { LyUser } from '@/api/zozorazor/records'
import { completeLogin } from '@/features/login/completeLogin'
import { loadLoginRecord } from '@/features/login/loadLoginRecord'
import { owner } from '@/platform/owner'
import { givenAddress, router, usePage, type Page, type RoutePath } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { session } from '@/store'
import { sameId } from '@/utils/ids'
import { dataOf, ofSameMember, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { clearRequestId, failsWith, OFFLINE } from '../shared/client'
import { stored } from '../shared/stored'
import { ACTIVATION, activationTarget, dropRegistration, handedRegistration } from './handOver'

const PROGRESS = '/ly/inherit/todo'
const CARRY_OVER = '/ly/inherit/confirm'
const ON_TAB_MS = 150

function goOn(destination: string, tab?: string) {
  const open = (move: typeof router.navigate) => move(givenAddress(destination)) ?? move(PROGRESS)
  if (!tab) return open(router.redirect)
  const below = router.switchTab(givenAddress(tab))
  if (!below) return open(router.relaunch)
  // Use the timer of the tab page: the agreement page is closed, and its timers have stopped.
  below.timeout(() => open(router.navigate), ON_TAB_MS)
}

/** Takes over a new token. If the mobile number belongs to another member, logs in as that member. */
async function goOnAs(page: Page, token: string, mobile: string) {
  const login = await loadLoginRecord({ access_token: token, refresh_token: '' })
  // If the backend does not say who the token belongs to, compare the mobile numbers.
  if (login.memberId ? sameId(session.memberId, login.memberId) : session.member?.memberMobile === mobile)
    session.keepTokens({ access_token: token, refresh_token: session.refreshToken ?? '' })
  else await completeLogin(page, login, { leave: () => {} })
}

/** Stores the account that the response contains. Before that, `begin` takes over its token. */
async function opened(call: Promise<Answer<LyUser>>, begin?: (token: string) => Promise<void>) {
  const { token, ...user }: LyUser = await ofSameMember(dataOf(call, {}))
  if (token) await begin?.(token)
  stored.user.set(user)
  return user
}

/** Last step of opening an account: sends the registration, or the chosen mall data (继承). */
export function useOpening() {
  const page = usePage()
  const inherits = page.query.mode === 'inherit'
  const draft = inherits ? stored.inheritDraft.get() : undefined
  const ticks = reactive({ lyService: false, single: false })
  const allTicked = computed(() => ticks.lyService && ticks.single)

  function sendBack(text: string, ms: number, to: RoutePath) {
    toast(text)
    return page.leave(to, ms)
  }
  const draftLost = () => sendBack('继承信息已失效，请重新确认', 900, CARRY_OVER)
  if (inherits && !draft) draftLost()

  async function sendRegistration() {
    const form = handedRegistration()
    if (!form) return sendBack('注册信息已失效，请重新填写', 1200, '/ly/register/index')
    const agreed = { agreeService: 1, agreePrivacy: 1, agreeSingle: 1, agreeLyService: Number(ticks.lyService) }
    const { inheritPending } = await opened(register({ ...form, ...agreed }), (token) =>
      goOnAs(page, token, form.mobile),
    )
    dropRegistration()
    toast('注册成功', { icon: 'success' })
    const next = inheritPending === 1 ? CARRY_OVER : PROGRESS
    // If another member is logged in now, this page is already closed, like all pages of the former member.
    if (page.owner && page.owner !== owner.id) return void router.navigate(next)
    return page.leave(next, 800)
  }

  async function activate() {
    const current = stored.inheritDraft.get()
    if (!current) return draftLost()
    const { idempotentKey, fields } = current
    const agreements = { service: true, privacy: true, ...ticks }
    const { nextPath } = await opened(inheritActivate({ idempotentKey, fields, agreements }))
    const [target, tab] = [stored.afterActivate.get(), stored.afterActivateBack.get()]
    for (const note of [stored.inheritDraft, stored.afterActivate, stored.afterActivateBack]) note.remove()
    storage.remove(RETURN_AFTER_ACTIVATE)
    clearRequestId(ACTIVATION, activationTarget())
    toast('vu账号已开通', { icon: 'success' })
    return page.leave(() => goOn(String(target || nextPath || PROGRESS), target && tab), 700)
  }

  const submit = useSubmit(async () => allTicked.value && (inherits ? activate() : sendRegistration()), {
    report: failsWith(inherits ? '开户失败' : '注册失败', OFFLINE),
  })

  return { inherits, versions: draft?.agreementVersions ?? {}, ticks, allTicked, submit }
}
