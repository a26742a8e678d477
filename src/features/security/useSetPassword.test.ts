/*
 * Runs useSetPassword on a real page with a stubbed fetch and asks for a code while the mobile
 * number is still missing. One case ends on the binding page, the other sends a code.
 */
import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { question, shownToast } from '@/platform/ui'
import { renewStores } from '@/store/define'
import { useSetPassword } from './useSetPassword'

test.each([
  ['is led to the page that binds one', '', '/user_middle/public/bindMobile'],
  ['gets a code if the reloaded record has one', '13800138005', '/expackage/account/managePwd'],
])('a member without a mobile number %s', async (_, memberMobile, path) => {
  // Renewed stores keep the number of one case from reaching the next.
  renewStores()
  const codes: string[] = []
  // The timer delays each answer, so getSmsCode starts before a number has arrived.
  vi.stubGlobal('fetch', async (address: string) => {
    await new Promise((resolve) => setTimeout(resolve))
    if (address.includes('sendVerifyCode')) codes.push(address)
    return new Response(JSON.stringify({ state: 200, msg: '已发送', data: { memberMobile, hasPayPassword: 0 } }))
  })
  const page = router.relaunch('/expackage/account/managePwd?source=set_pay')!
  const { getSmsCode } = onPage(useSetPassword, page).result
  const asking = getSmsCode()
  if (!memberMobile) await vi.waitFor(() => question.value!.answer(true))
  await asking
  await vi.waitFor(() => expect(router.current.path).toBe(path))
  // With a number, exactly one code request goes out and its message is shown; without one,
  // neither happens.
  expect([codes.length, shownToast.value?.text]).toEqual(memberMobile ? [1, '已发送'] : [0, undefined])
})
