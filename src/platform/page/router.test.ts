import { createApp, defineComponent, h, nextTick, ref, watchEffect } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import {
  formText,
  givenAddress,
  holdPages,
  PageHost,
  parseAddress,
  registerViews,
  restorePages,
  router,
  setInFront,
  setMember,
  usePage,
} from '.'
import { runtime, userBack } from './router'

declare module './events' {
  interface ChannelEvents {
    tried: number
  }
  interface Exposed {
    rename(text: string): void
  }
}

const log: string[] = []
const shared = ref(0)
const drawn: Record<string, number> = {}

const view = defineComponent({
  setup(_, { expose }) {
    const page = usePage()
    const name = page.query.name ?? page.path
    log.push(`load ${name}`)
    if (page.query.needs) page.requireQuery(page.query.needs)
    for (const event of ['show', 'hide', 'unload'] as const) page.on(event, () => void log.push(`${event} ${name}`))
    page.on('back', (from) => page.query.stay === from)
    watchEffect(() => (drawn[name] = shared.value))
    expose({ rename: (text: string) => page.setTitle(text) })
    return () => h('div', name)
  },
})

const ready = async () => {
  await nextTick()
  await new Promise((resolve) => setTimeout(resolve, 5))
}

/** Delays the files of pages that open from now on. */
let files = Promise.resolve()

let losses = 0

beforeAll(() => {
  async function load() {
    if (losses-- > 0) throw new TypeError('lost')
    return (await files, { default: view })
  }
  registerViews(new Proxy({}, { get: () => load }))
  router.relaunch('/pages/index/index')
  const root = document.body.appendChild(document.createElement('div'))
  createApp(PageHost).mount(root)
})

beforeEach(async () => {
  router.relaunch('/pages/index/index?name=home')
  await ready()
  log.length = 0
})

test('query values stay as they are, without encoding', () => {
  const record = { path: '/a/b', query: { text: 'a&b=c?d%', id: 7, none: undefined } }
  expect(parseAddress(record)).toEqual({ path: '/a/b', query: { text: 'a&b=c?d%', id: '7' } })
  expect(parseAddress('a/b?x=1&x=2&y=p=q%20&z')).toEqual({ path: '/a/b', query: { x: '1', y: 'p=q%20', z: '' } })
})

test('a move to an unknown page or to a page of the wrong kind fails and changes nothing', () => {
  const before = router.current
  for (const move of [
    () => router.navigate('/pages/cart/cart'),
    () => router.redirect('/pages/cart/cart'),
    () => router.switchTab('/pages/search/search'),
    () => router.navigate(givenAddress('/no/such/page')),
    () => router.relaunch(givenAddress('/no/such/page')),
    () => router.back(),
  ]) {
    expect(move()).toBeFalsy()
    expect(router.current).toBe(before)
  }
})

test('pages receive load, show, hide and unload in order', async () => {
  router.navigate('/pages/search/search?name=one')
  await ready()
  router.redirect('/pages/search/search?name=two')
  await ready()
  router.back()
  await ready()
  expect(log).toEqual([
    'hide home',
    'load one',
    'show one',
    'unload one',
    'load two',
    'show two',
    'unload two',
    'show home',
  ])
})

test('a page whose address lacks a required value shows a message and a way back', async () => {
  const frames = () => [...document.querySelectorAll('.app-page')].map((frame) => frame.textContent)
  router.navigate('/pages/search/search?name=goods&needs=id&id=7')
  await ready()
  expect(frames().at(-1)).toContain('goods')
  const warn = vi.spyOn(console, 'warn').mockReturnValue()
  router.redirect('/pages/search/search?name=goods&needs=id')
  await ready()
  warn.mockRestore()
  expect(frames().at(-1)).toContain('内容不存在或已失效')
  document.querySelector<HTMLElement>('.page-failed button')!.click()
  expect(router.current.query.name).toBe('home')
})

test('a page whose file failed to load retries by itself, also after another page has covered it', async () => {
  vi.useFakeTimers()
  losses = 4
  router.navigate('/report/index/index?name=lost')
  await vi.advanceTimersByTimeAsync(2500)
  expect([document.querySelector('.page-failed p')?.textContent, losses]).toEqual(['页面没有打开，请检查网络', 2])
  losses = 0
  router.navigate('/pages/search/search')
  losses = 1
  await vi.advanceTimersByTimeAsync(60_000)
  expect([losses, log.includes('load lost')]).toEqual([1, false])
  router.back()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(log).toContain('load lost')
  vi.useRealTimers()
})

test('pages get "hide" when another app comes to the front, and "show" when this app is in front again', async () => {
  setInFront(false)
  router.navigate('/pages/search/search?name=pushed')
  await ready()
  setInFront(true)
  expect(log).toEqual(['hide home', 'load pushed', 'show pushed'])
})

test('a closing page can open another page, even if another of its hooks throws an error', async () => {
  const errors = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
  router
    .navigate('/pages/search/search?name=old')!
    .on('unload', () => void router.navigate('/pages/search/search?name=late'))
  router.current.on('unload', () => {
    throw new Error('of one listener')
  })
  router.redirect('/pages/search/search?name=new')
  await ready()
  expect(router.pages.map((page) => page.query.name)).toEqual(['home', 'new', 'late'])
  expect(runtime.live.value).toEqual(router.pages)
  expect(log.filter((line) => line.startsWith('show'))).toEqual(['show late'])
  expect(errors).toHaveBeenCalledOnce()
  errors.mockRestore()
})

test('tab pages stay open until a relaunch', async () => {
  const home = router.current
  router.navigate('/pages/search/search')
  router.switchTab('/pages/cart/cart')
  await ready()
  expect(router.pages).toHaveLength(1)
  expect(router.switchTab('/pages/index/index')).toBe(home)
  router.relaunch('/pages/cart/cart')
  expect(router.switchTab('/pages/index/index')).not.toBe(home)
})

test('the router goes back by a number of pages or to a route, unless a page refuses', async () => {
  for (const name of ['a', 'b', 'c']) router.navigate({ path: '/pages/search/search', query: { name } })
  router.navigate('/pages/transfer/index?stay=code')
  await ready()
  expect(router.back()).toBe(false)
  router.redirect('/pages/transfer/index')
  expect(router.backTo('/pages/search/search')).toBe(true)
  expect(router.current.query.name).toBe('c')
  expect(router.back(9)).toBe(true)
  expect(router.current.path).toBe('/pages/index/index')
})

test('every way out of a page opened with `aside` leads back to the page below', () => {
  const paths = () => router.pages.map(({ path, query }) => query.name ?? path)
  const [form, list] = ['/seller_goods/index/add?name=form', '/seller_goods/goodsList'] as const
  for (const leave of [
    () => router.backTo('/seller_pages/index/index'),
    () => router.back(3),
    () => router.leave('/pages/user/user'),
  ]) {
    router.relaunch(list)
    router.navigate(form)
    router.navigate(list, { aside: true })
    router.navigate('/seller_goods/search')
    // The list is a `singleInstance`: it replaces its copy opened with `aside`, but not the one at the bottom.
    router.navigate(list)
    expect(paths()).toEqual([list, 'form', list])
    expect(router.current.aside).toBe(true)
    leave()
    expect(paths()).toEqual([list, 'form'])
  }
})

test('a page that opens another page instead of going back stays open', () => {
  router.navigate('/pages/search/search?name=asking')!.on('back', () => void router.navigate('/pages/transfer/index'))
  userBack()
  expect(router.pages.map((page) => page.path)).toEqual([
    '/pages/index/index',
    '/pages/search/search',
    '/pages/transfer/index',
  ])
})

test.each([
  ['/seller_register/operate/index/companySettled', '/pages/index/index'],
  ['/user_middle/user/changeInfo', '/pages/index/index'],
  ['/expackage/balance/add', '/pages/index/index'],
  ['/vote/application/step-1', '/pages/index/index'],
  ['/coin/myCoin', '/pages/index/index'],
  ['/expackage/address/operate?type=edit&addressId=3', '/pages/index/index'],
  ['/expackage/address/operate?type=add', '/expackage/address/operate'],
  ['/standard/product/detail', '/standard/product/detail'],
] as const)('after an expired login, "back" from the login page above %s shows %s', (opened, path) => {
  router.navigate(opened)
  holdPages()
  router.navigate('/user_middle/public/loginMobile')
  userBack()
  expect(router.current.path).toBe(path)
})

test('a page exchanges events with its opener, and calls functions of the page below', async () => {
  const opened = router.navigate('/pages/search/search')!
  const answers: unknown[] = []
  opened.opener.emit('tried', 1)
  opened.channel.on('tried', (value) => answers.push(value))
  opened.opener.emit('tried', 2)
  expect(answers).toEqual([1, 2])
  await ready()
  router.below!.exposed.rename?.('renamed')
  expect(router.below!.title.value).toBe('renamed')
})

test('a covered page does not render until it is shown again', async () => {
  vi.useFakeTimers()
  router.navigate('/pages/search/search?name=top')
  await vi.advanceTimersByTimeAsync(700)
  shared.value++
  await nextTick()
  expect(drawn.top).toBe(shared.value)
  expect(drawn.home).toBe(shared.value - 1)
  router.back()
  await nextTick()
  expect(drawn.home).toBe(shared.value)
  vi.useRealTimers()
})

test('a page that finishes loading while it is covered does not render either', async () => {
  vi.useFakeTimers()
  let resolve = () => {}
  files = new Promise((done) => (resolve = done))
  router.navigate('/wc/job/detail?name=slow')
  router.navigate('/pages/search/search?name=top')
  await vi.advanceTimersByTimeAsync(700)
  resolve()
  await vi.advanceTimersByTimeAsync(10)
  expect(log).toContain('load slow')
  shared.value++
  await nextTick()
  expect(drawn.slow).toBe(shared.value - 1)
  router.back()
  await nextTick()
  expect(drawn.slow).toBe(shared.value)
  vi.useRealTimers()
})

test('a delayed "back" waits until pages opened meanwhile are closed; two delayed "backs" close only one page', async () => {
  vi.useFakeTimers()
  router.navigate('/pages/search/search?name=below')
  const form = router.navigate('/pages/search/search?name=form')!
  await vi.advanceTimersByTimeAsync(10)
  for (const ms of [1000, 1500]) form.later(ms, () => router.back())
  router.navigate('/pages/transfer/index')
  await vi.advanceTimersByTimeAsync(2000)
  expect(router.pages).toHaveLength(4)
  router.back()
  await vi.advanceTimersByTimeAsync(10)
  expect(router.current.query.name).toBe('below')

  // Timers do not run if a late response starts them after the page has closed.
  const late = vi.fn()
  form.timeout(late, 10)
  form.interval(late, 10)
  await vi.advanceTimersByTimeAsync(100)
  expect(late).not.toHaveBeenCalled()
  vi.useRealTimers()
})

test('after a reload the page below is always mounted, however far the user goes back', async () => {
  const places = ['a', 'b', 'c'].map((name) => ({ path: '/pages/search/search', query: { name } }))
  history.replaceState({ places: [{ path: '/pages/index/index', query: {} }, ...places] }, '')
  expect(restorePages()).toBe(true)
  await ready()
  expect(log.filter((line) => !line.startsWith('hide'))).toEqual(['load b', 'load c', 'show c'])
  expect([router.current.restored, router.navigate('/pages/search/search')!.restored]).toEqual([true, false])
  router.back()
  router.back()
  await ready()
  router.below!.exposed.rename?.('changed from above')
  expect(router.below!.title.value).toBe('changed from above')
})

test('a reload restores forms for the same member, except submitted ones', () => {
  for (const name of ['below', 'filed', 'top']) {
    const page = router.navigate(`/pages/search/search?name=${name}`)!
    const form: { text: string; more?: string } = { text: '', more: 'blank' }
    page.persistForm(form)
    Object.assign(form, { text: name, more: undefined })
    page.done = name === 'filed'
  }
  // The guest's pages now belong to this member.
  setMember(1)
  const reload = (whose?: string) => {
    dispatchEvent(new Event('pagehide'))
    restorePages(whose)
    return router.pages.slice(1).map((page) => {
      const form = { text: '', more: 'of the record' }
      page.persistForm(form)
      return form.more ? '' : form.text
    })
  }
  expect(reload('1')).toEqual(['below', '', 'top'])
  router.back()
  router.navigate('/pages/search/search?name=top')
  expect(reload('1')).toEqual(['below', '', ''])
  // The login expires.
  setMember(undefined)
  expect(reload('1')).toEqual(['below', '', ''])
  expect(reload()).toEqual(['', '', ''])
  expect(reload('2')).toEqual([])
})

test('in a form that shows a record, a reload restores only edits since the last save', () => {
  const record = { name: '林', phone: '1', note: '旧' }
  const open = (fresh: object, form?: object) => {
    const page = Object.assign(router.relaunch('/pages/search/search')!, { form })
    const typed = { name: '', phone: '', note: '' }
    // First the short record from a list, then the full one.
    page.persistEdits(typed, record)
    page.persistEdits(typed, fresh)
    return { page, typed, kept: () => JSON.parse(formText(page.form)) }
  }
  const before = open(record)
  expect(open({ ...record, name: '叶' }, before.kept())).toMatchObject({
    typed: { name: '叶' },
    page: { formRestored: false },
  })
  before.typed.name = '陈'
  before.page.persistEdits(before.typed)
  before.typed.note = ''
  const after = open({ name: '叶', phone: '2', note: '新' }, before.kept())
  expect(after).toMatchObject({ typed: { name: '叶', phone: '2', note: '' }, page: { formRestored: true } })
  expect(open({ name: '叶', phone: '3', note: '新' }, after.kept()).typed).toEqual({ name: '叶', phone: '3', note: '' })
})

test('a member’s pages close when another member signs in, but stay for a guest and the same member', async () => {
  const names = () => runtime.live.value.map((page) => page.query.name)
  router.switchTab('/pages/cart/cart?name=cart')
  setMember(1)
  router.navigate('/expackage/order/detail?name=order')
  setMember(undefined)
  setMember(1)
  expect(names()).toEqual(['home', 'cart', 'order'])

  setMember(undefined)
  router.navigate('/user_middle/public/login?name=login')
  setMember(2)
  await ready()
  expect(names()).toEqual(['login', undefined])
  expect(router.pages.map((page) => page.path)).toEqual(['/pages/index/index', '/user_middle/public/login'])
  setMember(undefined)
})

test('"back" from the login skips pages closed to guests, and reopens a page that lost its member’s data', () => {
  const refused = { missing: 'failed', needsLogin: 'member', renew() {}, retry() {} } as const
  const home = router.current
  const backFromLogin = () => {
    router.navigate('/user_middle/public/login')
    router.back()
    return router.current
  }
  const shop = router.navigate('/pages/search/search?name=shop')!
  // Data that is partly there, such as a list whose next page needs a login.
  shop.contents.add({ ...refused, missing: undefined })
  expect(backFromLogin()).toBe(shop)
  shop.contents.add(refused)
  const anew = backFromLogin()
  expect([anew.query.name, anew.contents.size]).toEqual(['shop', 0])
  anew.contents.add({ ...refused, needsLogin: 'guest' })
  home.contents.add({ ...refused, missing: undefined })
  expect(backFromLogin()).toBe(home)
  home.contents.add({ ...refused, optional: true })
  expect(backFromLogin()).toBe(home)
  home.contents.add(refused)
  expect(backFromLogin()).not.toBe(home)
  expect([home.closed, router.current.query.name]).toEqual([true, 'home'])
})
