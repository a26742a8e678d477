import { huiMinLoginGetJsCode, huiMinLoginLogin } from '@/api/member/huiMinLogin'
import { containerBridge, type ContainerBridge } from '@/platform/host'
import type { Page } from '@/platform/page'
import { Cancelled, unavailable } from '@/platform/shell'
import { Refusal, type Answer } from '@/utils/request'
import { completeLogin } from './completeLogin'
import { loadLoginRecord } from './loadLoginRecord'

interface CodeAnswer {
  code?: string
  errMsg?: string
  data?: { data?: { errmsg?: string } }
}

/** The indicator blocks taps. If the login code has not arrived after this time, the user can tap again. */
const PATIENCE_MS = 10_000

/** The last tap that started a login. */
let lastTap: object

async function codeOf(
  isWanted: () => boolean,
  bridge: ContainerBridge,
  operation: 'getLoginCode' | 'getUserInfoCode',
  missing: string,
) {
  const { given, failed } = await new Promise<{ given?: CodeAnswer; failed?: CodeAnswer }>((tell) =>
    bridge[operation]({
      success: (answer) => tell({ given: answer as CodeAnswer }),
      fail: (answer) => tell({ failed: answer as CodeAnswer }),
    }),
  )
  if (!isWanted()) throw new Cancelled()
  return given?.code || unavailable(given?.data?.data?.errmsg || failed?.errMsg || missing)
}

/** Returns the data of a response. Only `code` 200 means success here, unlike in the rest of the backend. */
async function exchanged<Data>(coming: Promise<Answer<Data>>) {
  const answer = await coming
  if (answer?.code !== 200 || !answer.data) throw new Refusal(answer, answer?.msg || '该功能在升级中～')
  return answer.data
}

/**
 * Signs in with the user's account in the partner app that contains this app. That app may never answer, so each tap
 * starts over. The earlier login then stops, and so does one whose page the user has left.
 */
export async function containerLogin(page: Page) {
  const tap = (lastTap = {})
  const isWanted = () => tap === lastTap && !page.closed
  const bridge = containerBridge() ?? unavailable('获取登录信息失败')
  const text = '正在获取登录信息'
  const codeComing = codeOf(isWanted, bridge, 'getLoginCode', '获取登录信息失败')
  const patience = new Promise((resolve) => page.timeout(() => resolve(undefined), PATIENCE_MS))
  // Ignores a failure here, because `await codeComing` throws it.
  page.wait(Promise.race([codeComing, patience]), { text }).catch(() => {})
  const jsCode = await codeComing
  const { openid } = await page.wait(exchanged(huiMinLoginGetJsCode({ jsCode })), { text })
  const code = await codeOf(isWanted, bridge, 'getUserInfoCode', '获取用户信息失败')
  const coming = exchanged(huiMinLoginLogin({ code, openid })).then(loadLoginRecord)
  return completeLogin(page, page.wait(coming, { text: '正在获取用户信息' }))
}
