import { describe, expect, it, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useLoad } from './load'
import { TransportFailure } from '@/platform/http'
import { storage } from '@/platform/storage'
import { dataOf, Refusal } from './request'

function answers() {
  const open: { resolve: (value: string) => void; reject: (error: unknown) => void }[] = []
  return { open, load: () => new Promise<string>((resolve, reject) => open.push({ resolve, reject })) }
}
const settled = () => new Promise((resolve) => setTimeout(resolve))

describe('useLoad', () => {
  it('uses only the newest response, and none after the page has closed', async () => {
    const { open, load } = answers()
    const [onLoad, report] = [vi.fn(), vi.fn()]
    const { result, close } = onPage(() => useLoad(load, { onLoad, report }))
    void result.reload()
    open[1].resolve('new')
    open[0].resolve('old')
    await settled()
    void result.reload()
    close()
    open[2].reject(new Error())
    await settled()
    expect(result.data).toBe('new')
    expect(onLoad.mock.calls).toEqual([['new']])
    expect(report).not.toHaveBeenCalled()
  })

  it('getOrLoad() waits for the running load; getFresh() returns nothing if the user has left the page', async () => {
    const { open, load } = answers()
    const { result, page } = onPage(() => useLoad(load, { report() {} }), router.relaunch('/pages/user/user')!)
    const tapped = result.getOrLoad()
    expect([open.length, page.waits.length]).toEqual([1, 1])
    open[0].reject(new Error('lost'))
    await expect(tapped).rejects.toThrow('lost')
    const again = result.getOrLoad()
    open[1].resolve('first')
    expect([await again, await result.getOrLoad(), open.length]).toEqual(['first', 'first', 2])
    const paying = result.getFresh()
    router.navigate('/user_middle/set/set')
    open[2].resolve('second')
    expect([await paying, page.waits.length]).toEqual([undefined, 0])
  })

  it('loads once on opening and again on each return, and keeps the record if that fails', async () => {
    const { open, load } = answers()
    const { result, page } = onPage(() => useLoad(load, { onShow: true, report() {} }))
    page.fire('show')
    expect(open).toHaveLength(1)
    open[0].resolve('first')
    await settled()
    page.fire('show')
    open[1].reject(new Error())
    await settled()
    expect(result).toMatchObject({ data: 'first', failed: true, loading: false })
  })

  it('loads again on the first return to a page that was below another during an app reload', () => {
    const { open, load } = answers()
    const page = router.navigate('/user_middle/set/set')!
    page.covered.value = true
    onPage(() => useLoad(load, { onShow: true }), page)
    page.fire('show')
    expect(open).toHaveLength(2)
  })

  it.each([
    ['a load is retried', {}, () => {}, 2],
    ['a load is not repeated once it has succeeded', {}, 'answer', 2],
    ['an immediate load is retried even with renews: false', { immediate: true, renews: false }, () => {}, 2],
    ['a load for a tap (renews: false) is not retried', { renews: false }, () => {}, 1],
    ['a cancelled load is not retried', {}, 'cancel', 1],
    ['a load of a member is not retried for a guest', {}, () => storage.remove('USER_ACCESS_TOKEN'), 1],
  ] as const)('after a lost response, %s', async (_, options, then, calls) => {
    storage.set('USER_ACCESS_TOKEN', 'A')
    const { open, load } = answers()
    const { result, page } = onPage(() => useLoad(load, { immediate: false, report() {}, ...options }))
    if (!open.length) void result.reload()
    open[0].reject(new TransportFailure('lost'))
    await settled()
    if (then === 'cancel') result.cancel()
    else if (then === 'answer') {
      void result.reload()
      open[1].resolve('there')
      await settled()
    } else then()
    page.invalidate()
    page.renew()
    expect(open).toHaveLength(calls)
  })
})

describe('dataOf', () => {
  it('throws if the record is missing, unless a replacement is given', async () => {
    await expect(dataOf({ state: 200, msg: '成功', data: null })).rejects.toMatchObject({ message: '' })
    expect(await dataOf({ state: 200, data: null }, [])).toEqual([])
    expect(await dataOf({ code: 200, data: 0 })).toBe(0)
  })

  it('throws a refusal with the code and text of the response', async () => {
    const refusal = await dataOf({ state: 255, msg: '已下架', data: 1 }, 0).catch((error) => error)
    expect(refusal).toBeInstanceOf(Refusal)
    expect(refusal).toMatchObject({ code: 255, message: '已下架' })
  })
})
