import { expect, test } from 'vitest'
import { holdPages, resumePages, router, setMember } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question } from '@/platform/ui'
import { useChanges, useUnsavedWarning } from './unsavedChanges'

const HOME = '/pages/index/index'
const FORM = '/wc/publish/index'

function open({ alone = false } = {}) {
  router.relaunch(alone ? FORM : HOME)
  const page = alone ? router.current : router.navigate(FORM)!
  page.scroller = document.createElement('div')
  const form = { title: '' }
  const { result } = onPage(() => {
    const changes = useChanges(() => form)
    useUnsavedWarning(changes.isChanged)
    return changes
  }, page)
  return { page, form, ...result, touch: () => page.scroller!.dispatchEvent(new Event('pointerdown')) }
}

test('a form asks before it closes only if something was typed and not saved', async () => {
  const { form, touch, markSaved } = open()
  form.title = 'from the backend'
  touch()
  form.title = 'typed'
  expect(router.back()).toBe(false)
  question.value!.answer(false)
  await Promise.resolve()
  expect(router.current.path).toBe(FORM)
  markSaved()
  expect(router.back()).toBe(true)
  expect(question.value).toBeNull()
})

test('typing the same number again is no change', () => {
  const { form, touch } = open()
  Object.assign(form, { title: 7 })
  touch()
  form.title = '7'
  expect(router.back()).toBe(true)
})

test.each([
  ['lies on another page', false, HOME],
  ['is the only page', true, HOME],
  ['is the only page and has its own way back', true, '/pages/user/user'],
] as const)('a changed form closes only after “是” if it %s', async (_, alone, to) => {
  const { page, form, touch } = open({ alone })
  if (to !== HOME) page.on('back', () => !!router.relaunch(to))
  touch()
  form.title = 'typed'
  router.leave()
  expect(router.current.path).toBe(FORM)
  question.value!.answer(true)
  await new Promise((done) => setTimeout(done))
  expect(router.current.path).toBe(to)
})

test.each([
  ['typed', false],
  ['', true],
])('after a reload that restored "%s", the form closes without asking: %s', (title, isLeft) => {
  router.relaunch(HOME)
  const page = Object.assign(router.navigate(FORM)!, { restored: true, form: { title } })
  onPage(() => {
    const form = { title: '' }
    const { isChanged } = useChanges(() => form)
    useUnsavedWarning(isChanged)
    page.persistForm(form)
  }, page)
  expect(router.back()).toBe(isLeft)
  question.value?.answer(false)
})

test('after an expired login, "back" asks once per changed form, and again after the member has returned', async () => {
  const answered = async (yes: boolean) => {
    question.value!.answer(yes)
    await new Promise((done) => setTimeout(done))
  }
  const first = open()
  const path = '/seller_goods/index/add'
  const second = router.navigate(path)!
  second.scroller = document.createElement('div')
  const form = { title: '' }
  onPage(() => useUnsavedWarning(useChanges(() => form).isChanged), second)
  for (const { scroller } of [first.page, second]) scroller!.dispatchEvent(new Event('pointerdown'))
  first.form.title = form.title = 'typed'
  const expire = () => (holdPages(), router.navigate('/user_middle/public/loginMobile'))

  expire()
  router.back()
  await answered(true)
  await answered(false)
  expect(router.pages).toHaveLength(4)
  second.mounted = true
  setMember(1)
  resumePages()
  expect(router.current).toBe(second)
  expire()
  router.back()
  for (const yes of [true, true]) await answered(yes)
  expect([router.current.path, question.value]).toEqual([HOME, null])
  setMember(undefined)
})

test('a submitted form closes without asking', () => {
  const { page, form, touch } = open()
  touch()
  form.title = 'typed'
  page.leave(undefined, 1000)
  expect(router.back()).toBe(true)
})
