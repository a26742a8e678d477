import { loginWechatLogin } from '@/api/member/front/login'
import { router, type Page } from '@/platform/page'
import { wechatIdentity } from '@/platform/wechat'
import { $getLoginClient } from '@/utils/common'
import { dataOf, reportFailure, sayNothing } from '@/utils/request'
import { endLogin } from './endLogin'
import { guestCartInfo } from './guestCart'
import type { Invitation } from './invitation'

interface Options {
  page: Page
  invitation: Invitation
  cartInfo?: string
  report?: 'topic' | 'registration'
}

/** Signs in as the member of the phone's WeChat identity; one without a member binds a mobile first. */
export async function wechatLogin({ page, invitation: { isTuiShou, u }, cartInfo = guestCartInfo(), report }: Options) {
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
    const record = await page.wait(dataOf(loginWechatLogin(data)))
    if (!record.redirect) return endLogin(page, record, { isTuiShou, report })
    const query = { code: record.bindKey, spreaderKey: u || undefined, isTuiShou: isTuiShou || undefined }
    page.later(0, () => void router.navigate({ path: '/user_middle/public/bindMobile', query }))
  } catch (error) {
    reportFailure(error)
  }
}
