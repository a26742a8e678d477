/*
 * Shows a login code as a QR picture on a simulated computer screen and reloads until `pcLogins`
 * holds a member id for that code, then shows the member's nickname instead.
 */
import { defineArea } from '../../area'
import { qrCode } from '../../codes'
import type { Call } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import { escaped } from '../../core'

function newCode(world: World) {
  const code = `pc-${world.newSn()}`
  world.pcLogins.set(code, 0)
  return code
}

const page = (body: string, head = '') =>
  Buffer.from(
    `<!doctype html><meta charset="utf-8"><title>电脑端登录</title>${head}<body style="padding:40px;font-family:sans-serif;text-align:center">${body}`,
  )

async function computer({ world, data }: Call) {
  // A missing or unknown code is replaced by a new one. The refresh below sends the code back as
  // `u`, so a waiting page keeps the code that it showed.
  const code = world.pcLogins.has(data.u) ? String(data.u) : newCode(world)
  const memberId = world.pcLogins.get(code)
  // A new code has the value 0, which is falsy, so the page keeps waiting.
  if (memberId) {
    const name = escaped(memberOf(world, memberId).memberNickName)
    return page(`<h1>已登录：${name}</h1>`)
  }
  const picture = (await qrCode(code, 280)).toString('base64')
  return page(
    `<h1>请用手机 App 首页的“扫一扫”登录</h1><img alt="" src="data:image/png;base64,${picture}"><p><code>${code}</code>`,
    `<meta http-equiv="refresh" content="4;url=?u=${code}">`,
  )
}

export default defineArea({
  records: { pcLogins: () => new Map() },
  hooks: {
    'pc-login': { about: 'A computer that shows a login code, then the member who confirmed it', run: computer },
  },
  openings: { '/user_middle/public/codeLogin': { query: (world) => `u=${newCode(world)}` } },
})
