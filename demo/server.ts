import type { IncomingMessage, ServerResponse } from 'node:http'
import { Refusal, Said, type Call, type Fields, type Knobs, type UploadedFile } from './core'
import { enter } from './enter'
import { collections, hooks, makeWorld } from './market'
import { picture } from './pictures'
import { routes } from './routes'
import type { World } from './world'

const hookAt = (name: string) => (name === 'enter' ? enter : name === 'reset' ? () => null : hooks.get(name)?.run)

interface Worlds {
  collections: string
  worlds: Map<string, { world: World; answers: number }>
}

// Code is loaded anew while developing; the worlds stay unless they would lack a collection.
const kept = globalThis as unknown as { demo?: Worlds }
if (kept.demo?.collections !== collections.join()) kept.demo = { collections: collections.join(), worlds: new Map() }
const { worlds } = kept.demo

/** The world of this name; the longest unused ones make room. */
function worldOf(name: string, state: string, fresh: boolean) {
  const own = (!fresh && worlds.get(name)) || { world: makeWorld(state), answers: 0 }
  worlds.delete(name)
  worlds.set(name, own)
  if (worlds.size > 200) worlds.delete(worlds.keys().next().value!)
  return own
}

/** The knobs only: other programs on this machine leave cookies here that cannot always be decoded. */
function cookies(request: IncomingMessage): Record<string, string> {
  return Object.fromEntries(
    (request.headers.cookie ?? '')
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
    delay: Number(jar['demo-delay']) || 0,
    fail: Number(jar['demo-fail']) || 0,
    count: jar['demo-count'] ? Number(jar['demo-count']) : undefined,
    state: jar['demo-state'] ?? '',
    captcha: jar['demo-captcha'] ?? '',
  }
}

async function readBody(request: IncomingMessage): Promise<{ data: Fields; files: UploadedFile[] }> {
  const parts: Buffer[] = []
  for await (const part of request) parts.push(part as Buffer)
  const body = Buffer.concat(parts)
  const type = request.headers['content-type'] ?? ''
  if (!body.length) return { data: {}, files: [] }
  if (type.includes('multipart/form-data')) {
    const form = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData()
    const data: Fields = {}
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

function send(response: ServerResponse, body: unknown, status = 200) {
  response.writeHead(status, { 'content-type': 'application/json; charset=utf-8', 'cache-control': 'no-store' })
  response.end(JSON.stringify(body))
}

/** Breaks off inside the body: a connection closed before the first byte would make the browser ask again by itself. */
function cutOff(response: ServerResponse) {
  response.writeHead(200, { 'content-type': 'application/json', 'content-length': 100 })
  response.write('{"state":', () => response.destroy())
}

async function answer(path: string, request: IncomingMessage, response: ServerResponse, query: URLSearchParams) {
  const jar = cookies(request)
  const knobs = knobsOf(jar)
  const isHook = path.startsWith('demo/')
  const own = worldOf(jar['demo-world'] ?? '', knobs.state, path === 'demo/reset')
  const { world } = own

  const { data, files } = await readBody(request)
  if (knobs.delay && !isHook) await wait(knobs.delay)
  const failing = !isHook && knobs.fail > 0 && ++own.answers % knobs.fail === 0
  const failure = failing ? (own.answers / knobs.fail) % 3 : -1
  if (failure === 1) return send(response, { state: 500, code: 500, msg: '系统繁忙，请稍后再试', data: null })
  if (failure === 0) {
    response.writeHead(502, { 'content-type': 'text/html' })
    return void response.end('<html>Bad Gateway</html>')
  }

  const handler = isHook ? hookAt(path.slice(5)) : routes.get(`${request.method} ${path}`)
  if (!handler) {
    console.warn(`demo: nothing answers ${request.method} ${path}`)
    return send(response, { state: 404, code: 404, msg: '接口不存在', data: null }, 404)
  }
  // The worst case: the work is done and the answer is lost on the way.
  const lost = failure === 2

  const token = (request.headers.authorization ?? '').replace(/^Bearer /, '')
  const guest = () => world.members.find((member) => member.tokens.includes(token))
  const call: Call = {
    world,
    data: { ...Object.fromEntries(query), ...data },
    files,
    headers: request.headers as Call['headers'],
    knobs,
    guest,
    member: () => {
      const member = guest()
      if (!member) throw new Refusal(266, '登录已过期，请重新登录')
      return member
    },
  }
  try {
    const result = await handler(call)
    if (lost) return cutOff(response)
    if (Buffer.isBuffer(result)) return void response.writeHead(200).end(result)
    const { msg, data } = result instanceof Said ? result : { msg: '', data: result }
    send(response, { state: 200, code: 200, msg, data: data ?? null })
  } catch (error) {
    if (!(error instanceof Refusal)) {
      console.error(`demo: ${request.method} ${path}`, error)
      return send(response, { state: 500, code: 500, msg: '服务器开小差了', data: null }, 500)
    }
    send(response, { state: error.state, code: error.state, msg: error.msg, data: error.data })
  }
}

/** Answers the backend's paths and pictures; everything else is the app's. */
export function handle(request: IncomingMessage, response: ServerResponse, next: () => void) {
  const url = new URL(request.url ?? '/', 'http://localhost')
  const path = url.pathname.slice(1)
  const failed = (error: unknown) => {
    console.error(error)
    if (response.headersSent) response.destroy()
    else send(response, { state: 500, code: 500, msg: String(error), data: null }, 500)
  }
  if (/^(v\d|demo)\//.test(path)) answer(path, request, response, url.searchParams).catch(failed)
  else if (path.startsWith('img/')) picture(decodeURIComponent(path.slice(4)), url.searchParams, response).catch(failed)
  else next()
}
