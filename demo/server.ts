import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import { crc32 } from 'node:zlib'
import type { Socket } from 'socket.io'
import type { Outcome } from './area'
import { Refusal, refuse, Said, type Call, type Handler, type Knobs, type UploadedFile } from './core'
import { enter, pages } from './enter'
import { collections, envelopes, hooks, makeWorld, namespaces, served } from './market'
import { overview } from './overview'
import { picture } from './pictures'
import { routes } from './routes'
import { keepSocket } from './sockets'
import type { World } from './world'

// "reset" does nothing here: `answer` has already created a new world for this path.
const ownHooks = new Map<string, Handler>(Object.entries({ enter, reset: () => null }))
const hookAt = (name: string) => ownHooks.get(name) ?? hooks.get(name)?.run

const byStart = <Value>(table: Map<string, Value>, path: string) =>
  [...table].find(([start]) => path.startsWith(start))?.[1]

interface Worlds {
  collections: string
  worlds: Map<string, { world: World; answers: number }>
}

// Hot reload runs this file again. The worlds stay, unless the list of collections has changed.
const kept = globalThis as unknown as { demo?: Worlds }
if (kept.demo?.collections !== collections.join()) kept.demo = { collections: collections.join(), worlds: new Map() }
const { worlds } = kept.demo

/** Returns the world that the cookies name. Above 200 worlds, deletes the longest unused one. */
function worldOf(jar: Record<string, string>, fresh = false) {
  const name = jar['demo-world'] ?? ''
  const own = (!fresh && worlds.get(name)) || { world: makeWorld(jar['demo-state']), answers: 0 }
  worlds.delete(name)
  worlds.set(name, own)
  if (worlds.size > 200) worlds.delete(worlds.keys().next().value!)
  return own
}

/** Reads the knobs' cookies only. Cookies of other programs on this host cannot always be decoded. */
function cookies(headers: IncomingHttpHeaders): Record<string, string> {
  return Object.fromEntries(
    (headers.cookie ?? '')
      .split(/; */)
      .filter((pair) => pair.startsWith('demo-'))
      .map((pair) => {
        const at = pair.indexOf('=')
        return [pair.slice(0, at), decodeURIComponent(pair.slice(at + 1))]
      }),
  )
}

function knobsOf(jar: Record<string, string>): Knobs {
  return {
    delay: jar['demo-delay'] === 'everyday' ? 'everyday' : Number(jar['demo-delay']) || 0,
    fail: Number(jar['demo-fail']) || 0,
    count: jar['demo-count'] ? Number(jar['demo-count']) : undefined,
    hollow: jar['demo-hollow'] === '1',
    nulls: jar['demo-nulls'] === '1',
    state: jar['demo-state'] ?? '',
    captcha: jar['demo-captcha'] ?? '',
  }
}

type Body = Pick<Call, 'data' | 'files'>

async function readBody(request: IncomingMessage): Promise<Body> {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  const body = Buffer.concat(parts)
  const type = request.headers['content-type'] ?? ''
  if (!body.length) return { data: {}, files: [] }
  if (type.includes('multipart/form-data')) {
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData()
    const data: Record<string, string> = {}
    const files: UploadedFile[] = []
    for (const [key, value] of form) {
      if (typeof value === 'string') data[key] = value
      else files.push({ name: value.name, type: value.type, bytes: Buffer.from(await value.arrayBuffer()) })
    }
    return { data, files }
  }
  const text = body.toString()
  if (type.includes('json')) {
    const json = JSON.parse(text)
    return { data: Array.isArray(json) ? { list: json } : json, files: [] }
  }
  return { data: Object.fromEntries(new URLSearchParams(text)), files: [] }
}

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

/** Returns the delay of a path. It is the same in every run, so that a failing browser test fails again. */
const everydayDelay = (path: string) => crc32(path) % 401

const noEmptyLists = (_: string, value: unknown) => (Array.isArray(value) && !value.length ? null : value)

function send(response: ServerResponse, body: unknown, status = 200, shape?: typeof noEmptyLists) {
  response.writeHead(status, { 'content-type': 'application/json; charset=utf-8', 'cache-control': 'no-store' })
  response.end(typeof body === 'string' ? body : JSON.stringify(body, shape))
}

const usualEnvelope = ({ state, msg, data }: Outcome) => ({ state, code: state, msg, data })

function sendBytes(response: ServerResponse, bytes: Buffer) {
  const start = bytes.toString('latin1', 0, 9).toLowerCase()
  const type = start === '<!doctype' ? 'text/html; charset=utf-8' : start.startsWith('png', 1) && 'image/png'
  response.writeHead(200, { 'cache-control': 'no-store', ...(type && { 'content-type': type }) }).end(bytes)
}

/** Breaks the connection inside the body. If it broke before the first byte, browsers would repeat the request. */
function cutOff(response: ServerResponse) {
  response.writeHead(200, { 'content-type': 'application/json', 'content-length': 100 })
  response.write('{"state":', () => response.destroy())
}

function callOf(world: World, headers: IncomingHttpHeaders, body: Body): Call {
  const token = (headers.authorization ?? '').replace(/^Bearer /, '')
  const guest = () => world.members.find((member) => member.tokens.includes(token))
  const member = () => guest() ?? refuse(266, '登录已过期，请重新登录')
  const seller = () => {
    const { storeId } = member()
    return world.stores.find((store) => store.storeId === storeId) ?? refuse(267, '您还没有开通网店')
  }
  return {
    world,
    ...body,
    headers: headers as Call['headers'],
    knobs: knobsOf(cookies(headers)),
    guest,
    member,
    seller,
  }
}

async function answer(path: string, request: IncomingMessage, response: ServerResponse, query: URLSearchParams) {
  const isHook = path.startsWith('demo/')
  const own = worldOf(cookies(request.headers), path === 'demo/reset')
  const byHand = byStart(served, path)
  const { data, files } = byHand ? { data: {}, files: [] } : await readBody(request)
  const call = callOf(own.world, request.headers, { data: { ...Object.fromEntries(query), ...data }, files })
  const { knobs } = call
  const envelope = byStart(envelopes, path) ?? usualEnvelope
  const tell = ({ state, msg, data = null }: Omit<Outcome, 'data'> & { data?: unknown }, status?: number) =>
    send(response, envelope({ state, msg, data }), status, knobs.nulls && !isHook ? noEmptyLists : undefined)

  if (knobs.delay && !isHook) await wait(knobs.delay === 'everyday' ? everydayDelay(path) : knobs.delay)
  const failing = !isHook && !byHand && knobs.fail > 0 && ++own.answers % knobs.fail === 0
  const failure = failing ? (own.answers / knobs.fail) % 3 : -1
  if (failure === 1) return tell({ state: 500, msg: '系统繁忙，请稍后再试' })
  if (failure === 0) {
    response.writeHead(502, { 'content-type': 'text/html' })
    return void response.end('<html>Bad Gateway</html>')
  }

  try {
    if (byHand) return await byHand(call, request, response)
    const handler = isHook ? hookAt(path.slice(5)) : routes.get(`${request.method} ${path}`)
    if (!handler) {
      console.warn(`demo: nothing answers ${request.method} ${path}`)
      return tell({ state: 404, msg: '接口不存在' }, 404)
    }
    if (knobs.hollow && !isHook) return tell({ state: 200, msg: '' })
    const result = await handler(call)
    // The worst case: the request took effect, but its response is lost.
    if (failure === 2) return cutOff(response)
    if (Buffer.isBuffer(result)) return sendBytes(response, result)
    tell({ state: 200, ...(result instanceof Said ? result : { msg: '', data: result }) })
  } catch (error) {
    if (error instanceof Refusal) return tell(error)
    if (response.headersSent) throw error
    console.error(`demo: ${request.method} ${path}`, error)
    tell({ state: 500, msg: '服务器开小差了' }, 500)
  }
}

async function route(path: string, request: IncomingMessage, response: ServerResponse, query: URLSearchParams) {
  if (path === 'demo' || path === 'demo/') return sendBytes(response, overview())
  if (path === 'demo/pages') return send(response, pages())
  if (!path.startsWith('img/') || byStart(served, path)) return answer(path, request, response, query)
  // Stops scripts in an uploaded SVG that is opened by itself.
  response.setHeader('content-security-policy', 'sandbox')
  return picture(decodeURIComponent(path.slice(4)), query, response)
}

/** Whether a page of another site sends the request in the background. Such pages could otherwise call the hooks. */
const isOtherSites = (headers: IncomingHttpHeaders) =>
  headers['sec-fetch-site'] === 'cross-site' && headers['sec-fetch-mode'] !== 'navigate'

/*
 * Buyers' and sellers' calls have different addresses. Paths that match one of these patterns work only at their own
 * address. Calls to open a shop (`seller/`) and to share goods work at both.
 */
const BUYERS =
  /^v\d\/(?!goods\/front\/goods\/share\/)(business|goods|integral|member|promotion|school|spreader|video)\/front\//
const SELLERS = /^v\d\/(business|helpdesk|member|promotion|spreader|travel|video)\/seller\//

function notHere(path: string) {
  console.warn(`demo: asked at the other side's address: ${path}`)
  return { state: 404, code: 404, msg: '接口不存在', data: null }
}

/** Answers backend calls and pictures. Passes everything else on to the app. */
export function handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
  response.setHeader('content-security-policy', "frame-ancestors 'self'")
  // Not parsed as a URL, in which "//v3/…" would name a host.
  const [address, ...query] = (request.url ?? '/').split('?')
  const [, shop, path] = /^\/(shop\/(?=v\d\/))?(.*)$/.exec(address.replace(/\/+/g, '/')) ?? []
  if (!/^(v\d\/|img\/|demo$|demo\/)/.test(path) && !byStart(served, path)) return next()
  if (isOtherSites(request.headers)) return void response.writeHead(403).end()
  if ((shop ? BUYERS : SELLERS).test(path)) return send(response, notHere(path), 404)
  route(path, request, response, new URLSearchParams(query.join('?'))).catch((error: unknown) => {
    console.error(error)
    if (response.headersSent) response.destroy()
    else send(response, { state: 500, code: 500, msg: String(error), data: null }, 500)
  })
}

/** Passes a socket.io connection to the area of its namespace, with the world that its cookies name. */
export function connect(socket: Socket) {
  const greet = namespaces.get(socket.nsp.name)
  if (!greet) return void socket.disconnect()
  const { world } = worldOf(cookies(socket.handshake.headers))
  keepSocket(world, socket)
  greet(socket, world)
}
