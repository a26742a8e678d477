import { vi } from 'vitest'
import { TransportFailure, type HttpOptions } from '@/platform/http'
import type { Query } from '@/platform/page'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
/* eslint-disable no-restricted-imports -- the demo backend answers here, and releases contain no tests */
import { Refusal, Said, type Call } from '../../../demo/core'
import { makeWorld } from '../../../demo/market'
import { routes } from '../../../demo/routes'
import type { World } from '../../../demo/world'
/* eslint-enable no-restricted-imports */
import { useCheckout } from './useCheckout'

export interface Waiting {
  /** Last part of the path, such as "confirm" or "submit". */
  path: string
  /** Lets the backend handle the request. The response arrives, or is lost on the way. */
  arrive: (lost?: boolean) => void
  /** Loses the request before the backend receives it. */
  drop: () => void
}

let world: World
const waiting: Waiting[] = []

/** Fields that the backend need not repeat after the first price response. */
const LATER = { isVirtualGoods: null, reserveNameList: null, orderReserveList: null }

function answer(url: string, method: string, data: { source?: number }) {
  const handler = routes.get(`${method} ${url.slice(url.indexOf('v3/'))}`)
  if (!handler) return { state: 404, msg: '' }
  const [owner] = world.members
  const call = { world, data, knobs: {}, headers: {}, member: () => owner, guest: () => owner } as unknown as Call
  try {
    const result = handler(call)
    const made = structuredClone(result instanceof Said ? result.data : result)
    return { state: 200, msg: '', data: /onfirm$/.test(url) && data.source === 2 ? { ...made, ...LATER } : made }
  } catch (refusal) {
    if (refusal instanceof Refusal) return { ...refusal }
    throw refusal
  }
}

/** Replaces the network. Each request waits until the test lets it through. */
export const http = ({ url, data = {}, method = 'GET' }: HttpOptions) =>
  new Promise((resolve, reject) => {
    const sent = JSON.parse(JSON.stringify(data))
    const fail = () => reject(new TransportFailure(''))
    const end = (how: () => void) => {
      waiting.splice(waiting.indexOf(request), 1)
      how()
    }
    const request: Waiting = {
      path: url.split('/').at(-1)!,
      arrive: (lost) =>
        end(() => {
          const made = answer(url, method, sent)
          if (lost) fail()
          else resolve({ status: 200, data: made })
        }),
      drop: () => end(fail),
    }
    waiting.push(request)
  })

export const tick = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

/** Answers all requests, oldest first, until no new ones follow. */
export async function calm() {
  for (let quiet = 0; quiet < 3; quiet++) {
    while (waiting.length) {
      waiting[0].arrive()
      await tick()
      quiet = 0
    }
    await tick(500)
  }
}

/** Opens an order confirmation with a new demonstration backend. */
export function openCheckout(state: string, queryOf: (world: World) => Query, kept: Partial<Page> = {}) {
  localStorage.clear()
  waiting.length = 0
  world = makeWorld(state)
  const page = Object.assign(new Page('/expackage/order/confirmOrder', queryOf(world)), kept)
  const explain = vi.fn()
  const { result: checkout, close } = onPage(() => useCheckout(explain), page)
  const orders = world.orders.length
  return {
    page,
    checkout,
    order: checkout.order,
    explain,
    close,
    world,
    waiting,
    made: () => world.orders.slice(orders),
  }
}
