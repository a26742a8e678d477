/*
 * Mounts the real `PageHost` with made-up views and checks where a login returns to. Each test
 * starts on a login page opened from the index page, with `fromurl` stored. The tests then move
 * through the router and compare the storage and the current path.
 */
import { createApp, nextTick } from 'vue'
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { PageHost, registerViews, router, type Page } from '@/platform/page'
import { storage } from '@/platform/storage'
import { completeLogin } from './completeLogin'
import { useLoginPage } from './useLoginPage'
import { renewStores } from '@/store/define'

const LOGIN = '/user_middle/public/loginMobile'
const asked = { url: '/pages/search/search' }
const login = { setup: () => (useLoginPage(), () => null) }
const other = { setup: () => () => null }
let page: Page

const settled = async () => {
  // `forgetReturn` runs in a microtask after the unload, so waiting for the render alone could be
  // too short.
  await nextTick()
  await new Promise((resolve) => setTimeout(resolve, 5))
}

beforeAll(() => {
  renewStores()
  vi.stubGlobal('fetch', async () => new Response('{"state":200}'))
  // The proxy supplies a view for whichever path is looked up. Paths with `/public/` call
  // `useLoginPage`, the others render nothing.
  registerViews(
    new Proxy({}, { get: (_, path: string) => async () => ({ default: path.includes('/public/') ? login : other }) }),
  )
  router.relaunch('/pages/index/index')
  createApp(PageHost).mount(document.body.appendChild(document.createElement('div')))
})

beforeEach(async () => {
  router.relaunch('/pages/index/index')
  storage.set('fromurl', asked)
  page = router.navigate(LOGIN)!
  await settled()
})

test('the page to return to is stored across the login pages, until the guest leaves them', async () => {
  router.redirect('/user_middle/public/register')
  await settled()
  expect(storage.get('fromurl')).toEqual(asked)
  // The redirect replaced the first login page, so this step leaves the login pages altogether and
  // `fromurl` is removed.
  router.back()
  await settled()
  expect(storage.get('fromurl')).toBeUndefined()
})

test('a late login response signs the user in, but opens no other page if the login page was closed', async () => {
  const record = { access_token: 'a', refresh_token: 'r', memberId: 7 }
  router.back()
  await completeLogin(page, record)
  await settled()
  expect([storage.get('USER_INFO'), router.current.path]).toEqual([record, '/pages/index/index'])

  // Going back above removed `fromurl`, so it is stored again for the login that stays open.
  storage.set('fromurl', asked)
  page = router.navigate(LOGIN)!
  await settled()
  await completeLogin(page, record)
  await vi.waitFor(() => expect(router.current.path).toBe(asked.url))
})
