// @vitest-environment node
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { runInNewContext } from 'node:vm'
import { io } from 'socket.io-client'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { refuse } from './core'
import { envelopes, hooks, namespaces, openings, served } from './market'
import { connect, handle } from './server'
import { socketsOf } from './sockets'
import { serveSockets } from './socketServer'

let server: Server
let sockets: ReturnType<typeof serveSockets>
let base: string
// The tests talk to a real server. Port 0 lets the system choose a free port, so the base address
// is known only once the server listens. Whatever `handle` passes on gets a plain 404.
beforeAll(async () => {
  server = createServer((request, response) => handle(request, response, () => response.writeHead(404).end()))
  sockets = serveSockets(server, async () => ({ connect }))
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready))
  base = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => sockets.close())

/**
 * A body makes the request a POST. The cookie names the world and sets the knobs. The answer must
 * be JSON: a broken connection or an HTML page rejects the promise.
 */
async function call(path: string, cookie: string, body?: unknown) {
  const response = await fetch(`${base}/${path}`, {
    method: body ? 'POST' : 'GET',
    headers: { cookie, 'content-type': 'application/json' },
    body: body ? JSON.stringify(body) : undefined,
  })
  return response.json()
}
const login = { username: '13800138000', loginType: 2, password: '246810' }

test('with demo-fail=2 every second response fails: refused, cut off after the work was done, not JSON', async () => {
  // This world has a name of its own, so its count of answers starts at 0 and calls of other tests
  // do not shift it.
  const cookie = 'demo-world=failing; demo-fail=2'
  const outcomes: unknown[] = []
  // Calls 2, 4, 6 and 8 fail. Half their number modulo 3 gives 1, 2, 0 and 1: a refusal with state
  // 500, a connection cut inside the body, an HTML page with status 502, and a refusal again.
  for (let at = 0; at < 8; at++) {
    // A rejected call becomes the name of its error class. A string has no state, so the name
    // itself is recorded below.
    const answer = await call('v3/frontLogin/oauth/token', cookie, login).catch(
      (error: Error) => error.constructor.name,
    )
    outcomes.push(answer.state ?? answer)
  }
  expect(outcomes).toEqual([200, 500, 200, 'TypeError', 200, 'SyntaxError', 200, 500])
})

test('each world has its own members, and a reset removes the new ones', async () => {
  // The token is kept with the member, inside world "one".
  const { data } = await call('v3/frontLogin/oauth/token', 'demo-world=one', { ...login, username: '13912345678' })
  const info = (cookie: string) =>
    fetch(`${base}/v3/member/front/member/getInfo`, {
      headers: { cookie, authorization: `Bearer ${data.access_token}` },
    }).then((answer) => answer.json())
  expect((await info('demo-world=one')).data.memberMobile).toBe('13912345678')
  // World "two" has no member with this token, so the call is refused as signed out.
  expect((await info('demo-world=two')).state).toBe(266)
  // For this path the server replaces the world before the hook runs, and the new member and the
  // token go with the old one.
  await call('demo/reset', 'demo-world=one')
  expect((await info('demo-world=one')).state).toBe(266)
})

test('a captcha is solved by a drag that ends on the gap, and allows one SMS code', async () => {
  // Drags to a point that lies `beside` units from the gap, in the given number of moves.
  const solve = async (beside: number, moves = 5) => {
    const { data } = await call('v3/captcha/common/getDragCaptcha', 'demo-world=puzzle')
    // The picture is a data URL. The part after the comma decodes to SVG text, in which the
    // outline of the gap starts with its x position.
    const picture = Buffer.from(data.captcha.backgroundImage.split(',')[1], 'base64').toString()
    const x = Number(/<path d="M(\d+) \d+h20/.exec(picture)![1]) + beside
    // Five moves to x = 100 stop at 20, 40, 60, 80 and 100. With 0 moves the track has just its
    // DOWN and UP.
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
  // Missing by 3 is accepted and missing by 9 is not. An exact hit without any move is refused
  // too.
  expect([solved.state, (await solve(9)).state, (await solve(0, 0)).state]).toEqual([200, 255, 255])
  // The first code uses up the solved id, so the second request with it is refused.
  expect([(await send(solved.id)).state, (await send(solved.id)).state]).toEqual([200, 255])
})

// The first two are names that a plain object would find on its prototype. The hooks are looked up
// in maps, which do not have them.
test.each(['demo/constructor', 'demo/__proto__', 'v3/goods/front/nothing'])('%s gets the status 404', async (path) => {
  const answer = await fetch(`${base}/${path}`)
  expect([answer.status, (await answer.json()).data]).toEqual([404, null])
})

// The first path follows the slash that `call` adds, so its address starts with two. `handle`
// joins repeated slashes before it chooses a route.
test.each(['/v3/seller/front/store/list', 'v3//seller/front//store/list'])('slashes may repeat: /%s', async (path) => {
  expect((await call(path, '')).data.list).toHaveLength(10)
})

test('an uploaded picture cannot run a script', async () => {
  const body = new FormData()
  body.set('file', new Blob(['<svg><script>alert(1)</script></svg>'], { type: 'image/svg+xml' }), 'a.svg')
  const { data } = await (await fetch(`${base}/v3/oss/common/upload`, { method: 'POST', body })).json()
  // `handle` sets a policy on each response first. For a picture under img/, `route` replaces it,
  // so the header holds nothing but "sandbox".
  const { status, headers } = await fetch(new URL(data.url, base))
  expect([status, headers.get('content-security-policy')]).toEqual([200, 'sandbox'])
})

/** Runs the page that `/demo/enter` returns. Returns what it stores, and the address that it opens. */
async function entered(address: string, cookie = 'demo-world=enter') {
  const html = await (await fetch(base + address, { headers: { cookie } })).text()
  const stored: Record<string, unknown> = {}
  let to = ''
  // The script gets small substitutes for the browser's objects. They record what goes into
  // localStorage, which must be JSON, and the last address opened. An answer without a script runs
  // as empty code and leaves both results empty.
  runInNewContext(/<script>(.*?)<\/script>/s.exec(html)?.[1] ?? '', {
    localStorage: { clear() {}, setItem: (key: string, text: string) => (stored[key] = JSON.parse(text)) },
    sessionStorage: { clear() {}, setItem() {} },
    location: { replace: (address: string) => (to = address), reload() {} },
    history: { replaceState: (_: unknown, __: string, address: string) => (to = address) },
  })
  // Uses the cookie and the token of the entered page, so the call reaches the same world as the
  // same member. A guest has no stored token and sends "Bearer undefined", which matches nobody.
  const ask = (path: string) =>
    fetch(`${base}/${path}`, { headers: { cookie, authorization: `Bearer ${stored.USER_ACCESS_TOKEN}` } }).then(
      (answer) => answer.json(),
    )
  return { to, stored, ask }
}

// Browsers ignore case and leading spaces in a scheme, read a backslash as a slash and drop "/.",
// so the first five would run a script or leave this host. The last cannot be parsed as a URL.
test.each([
  'javascript:alert(1)',
  ' JavaScript:alert(1)',
  '//example.com',
  '/\\example.com',
  '/.//example.com',
  'http://[',
])('/demo/enter refuses to open "%s"', async (to) =>
  expect((await call(`demo/enter?${new URLSearchParams({ to })}`, '')).state).toBe(255),
)

test('every opening leads to its page', async () => {
  const pages: { path: string; address: string }[] = await call('demo/pages', '')
  expect(pages).toHaveLength(openings.size)
  // The openings run one after another in the same world, so each must still work after the
  // earlier ones. The query is cut off because it can hold ids of that world.
  for (const { path, address } of pages) expect((await entered(address)).to.split('?')[0]).toBe(path)
})

test('an opening applies its state once, and finds its query in the caller’s world', async () => {
  const cookie = 'demo-world=opening; demo-state=two-orders-to-pay'
  const { to, ask } = await entered('/demo/enter?page=/expackage/order/pay', cookie)
  // The query names a record that the opening found. It is looked up again with the same cookie,
  // so it must exist in that world.
  expect((await ask(`v3/business/front/orderPay/payInfo?${to.split('?')[1]}`)).state).toBe(200)
  const cart = async () =>
    (await (await entered('/demo/enter?page=/pages/cart/cart', cookie)).ask('v3/business/front/cart/cartList')).data
  const first = await cart()
  // Two empty carts would also be equal, so the first must hold something before the comparison
  // shows that no goods were added twice.
  expect(first.storeCartGroupList).not.toEqual([])
  expect(await cart()).toEqual(first)
})

test.each(['/standard/point/product/pay', '/seller_order/deliverGoods', '/expackage/order/refundDetail'])(
  'once the records for %s are used up, its link on /demo/ offers a reset',
  async (path) => {
    const cookie = 'demo-world=used-up'
    const address = `/demo/enter?page=${path}`
    hooks.set('use-up', {
      about: '',
      // Empties the lists of the existing world, so that the opening has no record left to choose.
      run: ({ world }) => Object.assign(world, { pointsOrders: [], orders: [], goods: [] }),
    })
    await call('demo/use-up', cookie)
    expect(await (await fetch(base + address, { headers: { cookie } })).text()).toContain('/demo/reset')
    await call('demo/reset', cookie)
    // The reset creates the world anew with its records, and the same link then leads to its page.
    expect((await entered(address, cookie)).to).toContain(path)
  },
)

test.each([
  ['13900000114', 200, 114],
  ['13800138000', 200, 113],
  ['13800138001', 267, undefined],
  ['guest', 266, undefined],
])('on the seller’s side, %s asks for shop 101 and gets state %s, shop %s', async (mobile, state, storeId) => {
  const { stored, ask } = await entered(`/demo/enter?mobile=${mobile}&side=seller`)
  // The query asks for shop 101, yet the answer is the shop of the member whose token is sent.
  const detail = await ask('v3/seller/seller/mobile/store/detail?storeId=101')
  expect([stored.isMemberType, detail.state, detail.data?.storeId]).toEqual(['storeMember', state, storeId])
  // A refusal carries null as its data, while a key that was not stored reads as undefined, hence
  // the conversion.
  expect(stored.SELLER_INFO).toEqual(detail.data ?? undefined)
})

test('an area can refuse with a text code, use its own response format, or handle a path itself', async () => {
  hooks.set('stale', { about: '', run: () => refuse('STALE', '已过期') })
  expect(await call('demo/stale', '')).toEqual({ state: 'STALE', code: 'STALE', msg: '已过期', data: null })
  // The server sends a string as it is, so this format decides the whole body.
  envelopes.set('demo/stale', ({ state }) => `{"error":"${state}"}`)
  expect(await call('demo/stale', '')).toEqual({ error: 'STALE' })
  // For such a path the server leaves the body unread. Otherwise the handler would have nothing
  // left to echo.
  served.set('echo/', (_, request, response) => request.pipe(response))
  expect(await call('echo/any', '', [1, 2])).toEqual([1, 2])
})

test.each(['/', '/talk'])('a message in the namespace %s stays in its world', async (namespace) => {
  namespaces.set(namespace, (socket, world) => {
    socket.on('say', (text) => socketsOf(world, namespace).forEach((other) => other.emit('said', text)))
  })
  // Two clients share world "a" and one is in "b". Each has its own connection, because the world
  // is taken from the cookie of the handshake.
  const clients = ['a', 'a', 'b'].map((world) =>
    io(base + namespace, {
      forceNew: true,
      transports: ['websocket'],
      extraHeaders: { cookie: `demo-world=${world}` },
    }),
  )
  const next = (event: string) =>
    Promise.all(clients.map((client) => new Promise((heard) => client.once(event, heard as () => void))))
  await next('connect')
  // The listeners must be in place before the first message is sent, and each keeps just the first
  // message it hears.
  const said = next('said')
  clients[0].emit('say', 'in a')
  // World "b" speaks once "in a" has reached the second client. Had that message also gone to the
  // third client, it would probably have come first there and failed the check.
  await new Promise((heard) => clients[1].once('said', heard))
  clients[2].emit('say', 'in b')
  expect(await said).toEqual(['in a', 'in a', 'in b'])
  clients.forEach((client) => client.close())
})
