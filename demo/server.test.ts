// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { handle } from './server'

let server: Server
let base: string
beforeAll(async () => {
  server = createServer((request, response) => handle(request, response, () => response.writeHead(404).end()))
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
  base = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => server.close())

async function call(path: string, cookie: string, body?: unknown) {
  const response = await fetch(`${base}/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { cookie, 'content-type': 'application/json' },
    body: body ? JSON.stringify(body) : undefined,
  })
  return response.json()
}
const login = { username: '13800138000', loginType: 2, password: '246810' }

test('every second answer fails: refused, cut off after the work was done, no JSON', async () => {
  const cookie = 'demo-world=failing; demo-fail=2'
  const outcomes: unknown[] = []
  for (let at = 0; at < 8; at++) {
    const answer = await call('v3/frontLogin/oauth/token', cookie, login).catch(
      (error: Error) => error.constructor.name,
    )
    outcomes.push(answer.state ?? answer)
  }
  expect(outcomes).toEqual([200, 500, 200, 'TypeError', 200, 'SyntaxError', 200, 500])
})

test('each world has members of its own', async () => {
  const { data } = await call('v3/frontLogin/oauth/token', 'demo-world=one', { ...login, username: '13912345678' })
  const info = (cookie: string) =>
    fetch(`${base}/v3/member/front/member/getInfo`, {
      headers: { cookie, authorization: `Bearer ${data.access_token}` },
    }).then((answer) => answer.json())
  expect((await info('demo-world=one')).data.memberMobile).toBe('13912345678')
  expect((await info('demo-world=two')).state).toBe(266)
  await call('demo/reset', 'demo-world=one')
  expect((await info('demo-world=one')).state).toBe(266)
})

test('a puzzle is solved by a drag that ends on the gap, and pays for one code', async () => {
  const solve = async (beside: number, moves = 5) => {
    const { data } = await call('v3/captcha/common/getDragCaptcha', 'demo-world=puzzle')
    const picture = Buffer.from(data.captcha.backgroundImage.split(',')[1], 'base64').toString()
    const x = Number(/<path d="M(\d+) \d+h20/.exec(picture)![1]) + beside
    const drag = Array.from({ length: moves }, (_, at) => ({ type: 'MOVE', t: at, x: (x * (at + 1)) / moves, y: 1 }))
    const trackList = [{ type: 'DOWN', t: 0, x: 0, y: 0 }, ...drag, { type: 'UP', t: 9, x, y: 0 }]
    const answer = await call('v3/captcha/common/checkDragCaptcha', 'demo-world=puzzle', {
      id: data.id,
      data: { trackList },
    })
    return { id: data.id, state: answer.state }
  }
  const send = (id: string) => call(`v3/msg/front/commons/smsCodeSend?mobile=13912345678&id=${id}`, 'demo-world=puzzle')
  const solved = await solve(3)
  expect([solved.state, (await solve(9)).state, (await solve(0, 0)).state]).toEqual([200, 255, 255])
  expect([(await send(solved.id)).state, (await send(solved.id)).state]).toEqual([200, 255])
})
