import { isNotRegistered, leadToOpening } from '@/api/matchmakingCall'
import { givenAddress, router } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { Refusal, type Report } from '@/utils/request'
import { requestIds } from '@/utils/requestIds'
import * as zones from '@/utils/zones'

export { OFFLINE } from '@/utils/zones'
export const WORKBENCH = '/ly/home/index'
/** Stands in for a missing avatar. */
export const LOGO = '/icons/192.png'

export const { genRequestId, clearRequestId, withRequestId } = requestIds(
  'ly_req_',
  (scope) => `LY${scope.toUpperCase()}${Date.now()}${Math.floor(Math.random() * 1_000_000)}`,
)

/** The `report` of the zone's loads, lists and submits: who has no account yet is led to its opening. */
export const failsWith =
  (refused: string, offline: string | null = refused): Report =>
  (failure) => {
    if (failure instanceof Refusal && isNotRegistered(failure.answer)) leadToOpening()
    else zones.failsWith(refused, offline)(failure)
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
