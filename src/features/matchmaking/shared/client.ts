import { isNotRegistered, leadToOpening } from '@/api/matchmakingCall'
import { givenAddress, router } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { modal, toast } from '@/platform/ui'
import { isOk, LoginExpired, Refusal, sayNothing, type Answer, type Report } from '@/utils/request'
import { requestIds } from '@/utils/requestIds'
import { zoneToast } from '@/utils/zoneToast'

export const OFFLINE = '网络异常，请稍后重试'
export const WORKBENCH = '/ly/home/index'
/** Stands in for a missing avatar. */
export const LOGO = '/icons/192.png'

export const { genRequestId, clearRequestId, withRequestId } = requestIds(
  'ly_req_',
  (scope) => `LY${scope.toUpperCase()}${Date.now()}${Math.floor(Math.random() * 1_000_000)}`,
)

function toastError(answer?: Answer, fallback?: string) {
  if (isNotRegistered(answer)) leadToOpening()
  else zoneToast(answer, fallback)
}

/**
 * The `report` of the zone's loads, lists and submits: `refused` for an answer without a text of its own, `offline`
 * when none came (null: nothing is said).
 */
export const failsWith =
  (refused: string, offline: string | null = refused): Report =>
  (failure) => {
    sayNothing(failure)
    if (failure instanceof LoginExpired || failure instanceof Cancelled) return
    if (failure instanceof Refusal)
      toastError(isOk(failure.answer) ? undefined : failure.answer, failure.message || refused)
    else if (offline) toastError(undefined, offline)
  }

/** For a successful answer that holds nothing usable. */
export function malformed(text: string): never {
  throw new Refusal(undefined, text)
}

/** Opens a full route that the backend gave. */
export function openGiven(address: string) {
  if (!router.navigate(givenAddress(address))) toast('页面暂不可用')
}

/** A dialog that only informs. */
export const tell = (title: string, content: string) => modal({ title, content, showCancel: false })
