/*
 * Runs `useBinding` on a test page with `fetch` replaced, so that requests are recorded and
 * answered without a server. `sent` and the store are shared by the tests and renewed before each
 * one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { question } from '@/platform/ui'
import { useStore } from '@/store'
import { bindEmail, changeEmail, changeMobile, type Binding } from './bindings'
import { useBinding } from './useBinding'
import { renewStores } from '@/store/define'

let sent: string[]

/** Opens a binding page. Its requests get these states, one after another. */
function open(binding: Binding, ...states: number[]) {
  // The states are used up in the order of the requests, so their order in a call of `open` must
  // match the steps of the test.
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    sent.push(`${url} ${body ?? ''}`)
    return new Response(JSON.stringify({ state: states.shift(), msg: '答复' }))
  })
  return onPage(() => useBinding(binding)).result
}

beforeEach(() => {
  sent = []
  renewStores()
  useStore().setUserCenterData({ memberEmail: 'old@example.com' })
})

test('the consent to take an email address from another account does not count for a different address', async () => {
  const { form, confirm } = open(bindEmail, 267, 255, 200)
  Object.assign(form, { address: 'one@example.com', smsCode: '2468' })
  // Not awaited yet: `confirm` cannot finish until the question raised by state 267 is answered.
  // The repeated request then gets 255, which leaves the address unsaved.
  const first = confirm()
  await vi.waitFor(() => question.value!.answer(true))
  await first
  form.address = 'two@example.com'
  await confirm()
  expect(sent.map((call) => call.includes('isUnbound'))).toEqual([false, true, false])
  expect(useStore().userCenterData).toEqual({ memberEmail: 'two@example.com', hasMemberEmail: 1 })
})

test('the identity check ends the wait for a new code; if the check expires, the first step returns', async () => {
  // The states answer the code for the old address, the identity check and the code for the new
  // address. The last one, 267, brings the check back.
  const { form, proof, left, getSmsCode, confirm } = open(changeEmail, 200, 200, 267)
  await getSmsCode()
  expect(left.value).toBe(59)
  Object.assign(form, { smsCodeOri: '2468', address: 'new@example.com' })
  await confirm()
  expect([proof.value, left.value]).toEqual([undefined, 0])
  await getSmsCode()
  expect(proof.value?.title).toBe('身份验证')
})

test('without a bound mobile number, no request is sent', async () => {
  // The record is there but has no mobile number, so both calls stop at the check for a bound
  // number.
  useStore().setUserCenterData({ hasPayPassword: 1 })
  const { form, getSmsCode, confirm } = open(changeMobile(''))
  form.smsCodeOri = '246810'
  await Promise.all([getSmsCode(), confirm()])
  expect(sent).toEqual([])
})
