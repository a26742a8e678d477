import { vi } from 'vitest'
import { http, TransportFailure } from '@/platform/http'
import { router, type Address } from '@/platform/page'
import { onPage } from '@/platform/page/testing'

// Helpers for tests that mock `http`.
export const ok = (data: unknown = null) => ({ state: 200, data })
export const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)
export const open = <T>(address: Address, setup: () => T) => onPage(setup, router.relaunch(address)!).result
export const sentTo = (path: string) =>
  vi.mocked(http).mock.calls.flatMap(([{ url, data }]) => (url.includes(path) ? [data] : []))

/** Sets the backend's responses by the end of their path. All other requests fail as if offline. */
export function backend(answers: Record<string, object>) {
  vi.mocked(http).mockImplementation(async ({ url }) => {
    const data = Object.entries(answers).find(([path]) => url.split('?')[0].endsWith(path))?.[1]
    if (!data) throw new TransportFailure('offline')
    return { status: 200, data }
  })
}
