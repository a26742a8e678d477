import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { router, type Page } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { useLoad } from './load'
import { usePagedList } from './pagedList'
import { LoginExpired, Refusal } from './request'
import { useSubmit } from './submit'

const settled = () => new Promise((resolve) => setTimeout(resolve))
const refused = () => new Refusal({ state: 255, msg: '请刷新后再试', data: null })
let page: Page

beforeAll(() => vi.stubGlobal('reportError', vi.fn()))
beforeEach(() => {
  router.relaunch('/pages/index/index')
  page = router.navigate('/pages/search/search')!
})

test('a refused step renews the page: what was typed stays, what has gone goes', async () => {
  let state = 'old'
  const [fill, onGone] = [vi.fn(), vi.fn()]
  const ask = vi.fn(async () => state)
  const { result } = onPage(() => {
    const form = useLoad(ask, { fill })
    const record = useLoad(
      async () => {
        if (state === 'gone') throw refused()
        return state
      },
      { onGone },
    )
    const list = usePagedList(async () => ({ state: 200, data: { list: [state] } }))
    const chosen = useLoad(ask, { onLoad() {} })
    const step = useSubmit(() => Promise.reject(refused()), { report() {} })
    return { form, record, list, chosen, step }
  }, page)
  await settled()
  state = 'new'
  await result.step()
  await settled()
  expect([result.form.data, result.record.data, result.list.rows[0], result.chosen.data]).toEqual([
    'new',
    'new',
    'new',
    'old',
  ])
  expect(fill.mock.calls).toEqual([['old']])
  state = 'gone'
  await result.step()
  await settled()
  expect(result.record).toMatchObject({ data: undefined, failed: true })
  expect(onGone).toHaveBeenCalledOnce()
})

test('a renewal that fails is made up for when the network is back, and quietly', async () => {
  const answers = [async () => 1, () => Promise.reject(new TypeError()), async () => 2]
  const report = vi.fn()
  const { result } = onPage(() => useLoad(() => answers.shift()!(), { report }), page)
  await settled()
  page.doubt()
  await settled()
  expect(result).toMatchObject({ data: 1, failed: false })
  dispatchEvent(new Event('online'))
  await settled()
  expect(result.data).toBe(2)
  expect(report).not.toHaveBeenCalled()
})

test('who goes back from the login is not sent there again', async () => {
  const ask = vi.fn(() => Promise.reject(new LoginExpired()))
  onPage(() => [useLoad(ask), usePagedList(ask)], page)
  await settled()
  page.renew()
  expect(ask).toHaveBeenCalledTimes(2)
  storage.set('USER_ACCESS_TOKEN', 'token')
  page.renew()
  expect(ask).toHaveBeenCalledTimes(4)
})

test('a page that stands alone closes its former copy and what was opened from there', () => {
  router.navigate('/seller_order/index')
  router.navigate('/seller_order/detail')
  router.redirect('/seller_order/index?orderState=30')
  expect(router.pages.map(({ path, query }) => [path, query.orderState])).toEqual([
    ['/pages/index/index', undefined],
    ['/pages/search/search', undefined],
    ['/seller_order/index', '30'],
  ])
  router.navigate('/seller_order/detail')
  router.navigate('/seller_order/index', { aside: true })
  expect(router.pages).toHaveLength(5)
})

test('each row of a list has a guard of its own', async () => {
  const sent: number[] = []
  let end = () => {}
  const { result } = onPage(() =>
    useSubmit(
      async (row: number) => {
        sent.push(row)
        await new Promise<void>((done) => (end = done))
      },
      { each: (row) => row },
    ),
  )
  for (const row of [1, 1, 2]) void result(row)
  end()
  await settled()
  expect(sent).toEqual([1, 2])
  expect([result.isBusy(1), result.isBusy(2), result.busy.value]).toEqual([true, false, true])
})
