import { memberOfLogin } from '@/api/member/front/member'
import type { LoginRecord, MemberRecord } from '@/store'
import { dataOf, isTransient, LoginExpired } from '@/utils/request'
import { leaveCartBehind } from './guestCart'

const PAUSES_MS = [1000, 3000, 9000]
const LATEST_MS = 15_000

async function memberOf(token: string, [pause, ...later] = PAUSES_MS): Promise<MemberRecord | undefined> {
  try {
    return await dataOf(memberOfLogin(token))
  } catch (failure) {
    if (failure instanceof LoginExpired) throw failure
    if (!pause || !isTransient(failure)) return undefined
    await new Promise((resolve) => setTimeout(resolve, pause))
    return memberOf(token, later)
  }
}

/**
 * Loads the member's record for a login that only has tokens. `completeLogin` needs it to decide which stored data may
 * stay. If the record does not load, the member counts as a new one.
 */
export async function loadLoginRecord(
  tokens: Pick<LoginRecord, 'access_token' | 'refresh_token'>,
): Promise<LoginRecord> {
  leaveCartBehind()
  const { access_token, refresh_token } = tokens
  const late = new Promise<undefined>((resolve) => setTimeout(resolve, LATEST_MS))
  return { ...(await Promise.race([memberOf(access_token), late])), access_token, refresh_token }
}
