/*
 * Turns the backend's workbench data into what the page shows, and its short paths into page
 * addresses. The functions keep no state: the caller passes in the data and, for the guides, the
 * record of the last closing. That record holds a signature from `signatureOf`, which `guidesOf`
 * compares with the signature of the guides offered now.
 */
import type { Guide, Identity, Workbench } from '@/api/zozorazor/records'
import type { Tone } from '@/components/controls/types'
import type { RoutePath } from '@/platform/page'
import { profileState } from '../shared/texts'

/**
 * Keys must match exactly, and a path without an entry does not resolve. That is why some full
 * addresses are listed beside their short forms.
 */
const ALIASES = new Map<string, RoutePath>([
  ['/ly/home', '/ly/home/index'],
  ['/ly/weekly', '/ly/weekly/index'],
  ['/ly/weekly/index', '/ly/weekly/index'],
  ['/ly/mode', '/ly/mode/index'],
  ['/ly/matchmaker', '/ly/matchmaker/index'],
  ['/ly/mate-req', '/ly/mate-req/index'],
  ['/ly/mate-req/index', '/ly/mate-req/index'],
  ['/ly/privacy', '/ly/privacy/index'],
  ['/ly/message', '/ly/message/index'],
  ['/ly/member/mine', '/ly/member/mine'],
  ['/ly/member/compare', '/ly/member/mine'],
  ['/ly/consent', '/ly/consent/index'],
  ['/ly/safety', '/ly/safety/index'],
  ['/ly/profile/basic', '/ly/profile/basic'],
  ['/ly/verify', '/ly/verify/index'],
  ['/ly/verify/index', '/ly/verify/index'],
  ['/ly/inherit/todo', '/ly/inherit/todo'],
  ['/ly/pay', '/ly/pay/index'],
  ['/ly/meet/appoint', '/ly/meet/appoint'],
  ['/ly/settle', '/ly/settle/index'],
  ['/ly/dispute', '/ly/dispute/index'],
])

/** Finds the page for a path from the backend: `route` is its address without the query, `address` with it. */
export function resolvePath(path: string) {
  // Only the first two pieces are used: `/ly/pay?orderId=8?more` gives the key `/ly/pay` and the
  // query `orderId=8`. Without a "?", `query` is undefined and the address equals the route.
  const [key, query] = path.split('?')
  const route = ALIASES.get(key)
  return route && { route, address: query ? `${route}?${query}` : route }
}

export const TODO_SIGNS: Record<number, string> = { 1: 'edit', 2: 'sign', 3: 'gold-coin-o', 4: 'aim', 5: 'shield-o' }
export const ENTRY_SIGNS: Record<string, string> = {
  user: 'user-o',
  heart: 'like-o',
  lock: 'lock',
  mail: 'envelop-o',
  crown: 'vip-card-o',
  doc: 'description-o',
  shield: 'shield-o',
  phone: 'phone-o',
}
export const ORDER_TONES: Record<string, Tone> = { warning: 'orange', success: 'green', danger: 'red', info: 'blue' }

/**
 * These two codes are left out, and a missing list gives an empty one.
 */
export const entriesOf = ({ entries }: Workbench) =>
  (entries ?? []).filter(({ code }) => code !== 'member' && code !== 'matchmaker')

const CLOSED_MS = 30 * 86_400_000

/**
 * Falsy parts become empty but keep their place: `{ seq: 1, title: '实名', minutes: 2 }` gives
 * `1:实名::2:`. The order of the guides counts too, so a reordered list has a new signature.
 */
export const signatureOf = (guides: Guide[]) =>
  guides
    .map((one) => [one.seq, one.title, one.desc, one.minutes, one.actionPath].map((part) => part || '').join(':'))
    .join('|')

/** Returns the guides to show. "不再提示" hides all of them for 30 days, or until one is added, removed or changed. */
export function guidesOf({ guides }: Workbench, closed?: { at: number; signature: string }) {
  // Filtering comes before the signature, so these guides can come and go without bringing closed
  // ones back.
  const offered = (guides ?? []).filter(
    ({ title, actionPath }) => title !== '完成首单撮合' && actionPath !== '/ly/weekly',
  )
  // Without a record the left side is undefined, which equals no signature, so `closed.at` is not
  // read and the guides are shown.
  return closed?.signature === signatureOf(offered) && Date.now() - closed.at < CLOSED_MS ? [] : offered
}

export function headOf(who: Identity) {
  const { realNameMask, nickname, profileStatus, verifyStatusDesc } = who
  const badges: { text: string; tone: Tone }[] = [
    { text: who.profileStatusDesc || '档案未提交', tone: profileStatus === profileState.APPROVED ? 'green' : 'orange' },
    who.memberFlag ? { text: who.memberName || '会员', tone: 'orange' } : { text: '当前非会员', tone: 'grey' },
  ]
  // Goes in front of the other badges. Just an explicit false in `realnameEnabled` suppresses it;
  // a missing value does not.
  if (who.realnameEnabled !== false && verifyStatusDesc && verifyStatusDesc !== '未启用')
    badges.unshift({ text: verifyStatusDesc, tone: who.verifyStatus === 1 ? 'green' : 'grey' })
  // The masked real name becomes the name only once the profile is approved, while the initial
  // uses it in every state. Spreading the string takes a whole character even if it needs two
  // UTF-16 units.
  return {
    initial: [...(realNameMask || nickname || '缘')][0],
    name: (profileStatus === profileState.APPROVED && realNameMask) || nickname || 'vu用户',
    meta: [who.genderDesc, who.age && `${who.age} 岁`, who.regionName].filter(Boolean).join(' · ') || '资料待完善',
    badges,
  }
}

/** Returns the next step for the profile, or undefined while it is in audit or approved. */
export function profileStepOf({ identity, progress }: Workbench) {
  // Also accepts the status as numeric text. Without an identity this is NaN, which equals no
  // state, so the supplement flag alone decides between the last two steps.
  const state = Number(identity?.profileStatus)
  if (state === profileState.IN_AUDIT || state === profileState.APPROVED) return
  // ' 头像 ' becomes `驳回原因：头像`. A blank reason gives way to the backend's summary, and a missing
  // summary to the fallback.
  const told = (lead: string, reason: string | undefined, fallback: string) =>
    reason?.trim() ? lead + reason.trim() : progress?.summary || fallback
  // Comes before the supplement flag, so status 3 with `supplementRequired` 1 leads to 去修改 and not
  // to 去补件.
  if (state === profileState.REJECTED || state === profileState.ALSO_REJECTED) {
    const summary = told('驳回原因：', identity?.rejectReason, '资料审核未通过，请修改后重新提交')
    return { action: '去修改', path: '/ly/inherit/todo', summary }
  }
  // Either sign is enough: status 5 with a flag of 0 ends here, and so does status 0 with a flag
  // of 1.
  if (state === profileState.RETURNED || Number(progress?.supplementRequired) === 1) {
    const summary = told('退回原因：', progress?.supplementReason, '资料被退回，请按要求补充后重新提交')
    return { action: '去补件', path: '/ly/inherit/todo', summary }
  }
  return { action: '去补全', path: '/ly/profile/basic', summary: progress?.summary || '完善资料后可进入本周优选表' }
}
