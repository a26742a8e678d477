import { alipayAuthAuthAdd } from '@/api/member/front/alipayAuth'
import { memberCashAdd, memberCashList, memberCashUpdate, type CashAccount } from '@/api/member/front/memberCash'
import { alipayAuthCode } from '@/platform/alipay'
import { device } from '@/platform/device'
import { router, type Page } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { wechatIdentity } from '@/platform/wechat'
import { reported } from '@/utils/answers'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, rowsOf } from '@/utils/request'
import type { Id } from '@/utils/types'
import { ALIPAY, WECHAT } from './rules'

const APP_LOGIN = 3
/** Time that the phone has to report the account after the return from WeChat or Alipay. */
const REPORT_MS = 10_000

export async function loadAccounts(pageSize: number, accountCode?: string) {
  const source = device.isIos ? 'mbrowser' : 'app'
  return rowsOf(memberCashList({ current: 1, pageSize, source, accountCode }))
}

export const openNewAlipay = () => router.navigate({ path: '/expackage/balance/add', query: { type: ALIPAY } })

/** Returns the phone's WeChat account. If the login fails, the action ends without a message. */
export async function wechatAccount() {
  const { openid, userInfo } = await reported(wechatIdentity(), REPORT_MS).catch(() => {
    throw new Cancelled()
  })
  return { account: { accountCode: WECHAT, codeSource: APP_LOGIN, accountNumber: openid }, userInfo }
}

/** Returns a function that checks whether an account was added. Undefined means "not yet": it may still appear. */
export const hasAccount =
  (accountCode?: string, isSaved: (account: CashAccount) => boolean = () => true) =>
  async () =>
    (await loadAccounts(100, accountCode)).some(isSaved) || undefined

/** Adds the phone's WeChat account, or replaces the given account with it. Throws if that fails. */
export async function bindWechat(page: Page, accountId: Id = '') {
  const { account, userInfo } = await wechatAccount()
  const sent = { ...account, userInfo: JSON.stringify(userInfo), accountId }
  const adding = duplicateGuard('cashAccount', WECHAT, {
    arrived: hasAccount(WECHAT, ({ accountNumber }) => accountNumber === account.accountNumber),
  })
  const saving = accountId
    ? accepted(memberCashUpdate(sent))
    : adding.send(() => accepted(memberCashAdd(sent)), account)
  toast((await page.wait(saving))?.msg ?? '绑定成功！')
}

/** Adds or replaces the Alipay account after the member's authorisation. Throws if that fails. */
export async function bindAlipay(page: Page, replaces: boolean) {
  const authCode = await reported(alipayAuthCode(), REPORT_MS).catch((failure) => {
    if (failure instanceof Cancelled) throw failure
  })
  if (!authCode) {
    toast('授权失败！')
    throw new Cancelled()
  }
  const bind = () => accepted(alipayAuthAuthAdd({ authCode }))
  // For a replacement the list proves nothing: it had an Alipay account before.
  await page.wait(replaces ? bind() : duplicateGuard('cashAccount', ALIPAY, { arrived: hasAccount(ALIPAY) }).send(bind))
  toast(replaces ? '更换成功！' : '绑定成功！')
}
