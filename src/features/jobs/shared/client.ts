import type { JobRole } from '@/api/workcore/records'
import { home } from '@/api/workcore/wc'
import { router, type Address } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { askLogin } from '@/utils/loginGate'
import { dataOf, isRefusal, ofSameMember, Refusal, sayNothing } from '@/utils/request'
import { requestIds } from '@/utils/requestIds'
import type { Id } from '@/utils/types'
import { failsWith, OFFLINE } from '@/utils/zones'

export { failsWith, OFFLINE, toastError } from '@/utils/zones'

export const { genRequestId, isRemembered, withRequestId } = requestIds('wc_request_', (scope, target) =>
  [scope, target, Date.now(), Math.floor(Math.random() * 100_000)].join(':'),
)

export const toastDone = (text: string) => toast(text, { icon: 'success' })

export const refusedWith = (failure: unknown, code: number) =>
  failure instanceof Refusal && Number(failure.code) === code

/** For optional data: returns undefined if the request fails. */
export const orNothing = <T>(work: Promise<T>) => work.catch((failure) => void sayNothing(failure))

/** For the member's roles: returns no roles if the backend refuses. After other failures the roles are still unknown. */
export function noneIfRefused(failure: unknown): JobRole[] {
  if (isRefusal(failure)) return []
  throw failure
}

/** Loads a list of the jobs zone in one request, and again whenever its page is shown. */
export const useList = <Data>(load: () => Promise<Data>, refused: string) =>
  useLoad(load, { onShow: true, report: failsWith(refused, OFFLINE) })

/** Returns an id from a page address. "0" stands for none there. */
export const givenId = (text = '') => (text === '0' ? '' : text)

export const openJob = (jobId?: Id) => jobId && router.navigate({ path: '/wc/job/detail', query: { jobId } })
export const openOrder = (orderId?: Id) =>
  router.navigate(orderId ? { path: '/wc/order/detail', query: { orderId } } : '/wc/mine/orders')
export const openVerification = (roleType: number) => router.navigate({ path: '/wc/verify/index', query: { roleType } })
export const openApplicants = (jobId?: Id) => router.navigate({ path: '/wc/employer/applications', query: { jobId } })
export const backOr = (address: Address) => router.back() || router.relaunch(address)
export const signInFor = (path: string, query: Record<string, unknown> = {}) =>
  askLogin({ prompt: false, returnTo: { path, query } })

const MEMBER_ID = 'wc_member_id'
export const storedMemberId = () => givenId(String(storage.get(MEMBER_ID) ?? ''))

/** Loads the home data of the jobs zone, and stores its member id for other pages. */
export async function readHome(area: { town?: string; village?: string } = {}) {
  const answer = await ofSameMember(dataOf(home(area), undefined))
  if (Number(answer?.memberId) > 0) storage.set(memberStorage(MEMBER_ID), String(answer?.memberId))
  return answer ?? {}
}

export async function learnMemberId({ anew = false } = {}) {
  if (anew || !storedMemberId()) await orNothing(readHome())
  return storedMemberId()
}
