import { loginWechatLogin } from '@/api/member/front/login'
import { router, type Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { wechatIdentity } from '@/platform/wechat'
import { $getLoginClient } from '@/utils/common'
import { sameId } from '@/utils/ids'
import { returnAfterLogin } from '@/utils/login'
import { dataOf, ofLastLogin, reportFailure, sayNothing } from '@/utils/request'
import { completeLogin } from './completeLogin'
import { guestCartInfo, loginFailed } from './guestCart'
import type { Invitation } from './invitation'

const BIND_KEY = 'wechatBindKey'

/** Whether this phone received the key itself. A key in a link could bind a stranger's WeChat to the user's mobile. */
export const isOwnBindKey = (key: string) => sameId(key, storage.get(BIND_KEY))

interface Options {
  page: Page
  invitation: Invitation
  cartInfo?: string
  report?: 'topic' | 'registration'
  /** Page to open after this login, instead of the page that asked for the login. */
  returnTo?: string
}

/** Signs in with the phone's WeChat account. A new user first has to bind a mobile number. */
export async function wechatLogin({
  page,
  invitation: { isTuiShou, u },
  cartInfo = guestCartInfo(),
  report,
  returnTo,
}: Options) {
  const identity = await wechatIdentity().catch(sayNothing)
  if (!identity || page.closed) return
  const { unionid = '', openid, userInfo } = identity
  const spreaderKey = isTuiShou ? u : undefined

  try {
    const data = {
      unionid,
      openid,
      userInfo: JSON.stringify(userInfo),
      source: $getLoginClient(),
      cartInfo,
      spreaderKey,
    }
    const record = await page.wait(ofLastLogin(dataOf(loginWechatLogin(data))).catch(loginFailed))
    // Change `fromurl` only now: after a refusal, the user may log in another way. If it has an
    // `owner`, an expired login has stored it, and it stays.
    if (returnTo && !page.closed && !storage.get('fromurl')?.owner) returnAfterLogin({ path: returnTo })
    // A new user's record always has the field `redirect`, but it may be empty. It then has a `bindKey` and no tokens.
    if (!record.redirect && (record.access_token || !record.bindKey)) {
      await completeLogin(page, record, { isTuiShou, report })
      // The user has already gone back, to pages that show a guest's data.
      if (page.closed) router.pages.forEach((open) => open.invalidate())
      return
    }
    storage.set(BIND_KEY, record.bindKey)
    const query = { code: record.bindKey, spreaderKey: u || undefined, isTuiShou: isTuiShou || undefined }
    page.later(0, () => void router.navigate({ path: '/user_middle/public/bindMobile', query }))
  } catch (error) {
    reportFailure(error)
  }
}
