import { isNotRegistered, leadToOpening } from '@/api/matchmakingCall'
import { givenAddress, router } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { Refusal, type Report } from '@/utils/request'
import { requestIds } from '@/utils/requestIds'
import * as zones from '@/utils/zones'

export { OFFLINE } from '@/utils/zones'
export const WORKBENCH = '/ly/home/index'
/** Picture for people without an avatar. */
export const LOGO = '/icons/192.png'

export const { genRequestId, clearRequestId, withRequestId } = requestIds(
  'ly_req_',
  (scope) => `LY${scope.toUpperCase()}${Date.now()}${Math.floor(Math.random() * 1_000_000)}`,
)

/** Whether the backend refused because the member has no matchmaking account. */
export const hasNoAccount = (failure: unknown) => failure instanceof Refusal && isNotRegistered(failure.answer)

/** Reports failures of the matchmaking zone. Members without an account are led to the page that opens one. */
export const failsWith =
  (refused: string, offline: string | null = refused): Report =>
  (failure) => {
    if (hasNoAccount(failure)) leadToOpening()
    else zones.failsWith(refused, offline)(failure)
  }

/** Throws a refusal with this text, such as for a successful response without usable data. */
export function malformed(text: string): never {
  throw new Refusal(undefined, text)
}

/** Opens a page by the full address that the backend sent. */
export function openGiven(address: string) {
  if (!router.navigate(givenAddress(address))) toast('页面暂不可用')
}

/** Shows a message in a dialog with a single button. */
export const tell = (title: string, content: string) => modal({ title, content, showCancel: false })
