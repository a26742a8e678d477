/*
 * Registers through a stubbed backend whose answer has no access token, either as a record without
 * one or as null. The account then exists, but nobody is signed in.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { shownToast } from '@/platform/ui'
import { useRegister } from './useRegister'

test.each([{ memberId: 7 }, null])(
  'if the registration does not sign the user in (response %o), a toast says so',
  async (data) => {
    storage.clear()
    const cart = { storeCartGroupList: [{ promotionCartGroupList: [{ cartList: [{ productId: 1, isChecked: 1 }] }] }] }
    storage.set('cart_list', cart)
    // Requests other than the registration, such as the one for the picture code, get a key.
    vi.stubGlobal('fetch', async (url: string) =>
      Response.json({ state: 200, data: url.endsWith('register') ? data : { key: '1' } }),
    )
    const { result } = onPage(() => useRegister({ askPuzzle: () => {}, showAgreement: () => {} }))
    Object.assign(result.form, { mobile: '13900139000', imgCode: '1234', smsCode: '246810' })
    result.check_agreement.value = true
    await result.toRegist()
    expect(shownToast.value).toMatchObject({ text: '注册成功，请登录' })
    // The guest cart must stay stored, because a later login still has to send it.
    expect([storage.get('USER_INFO'), storage.get('cart_list')]).toEqual([undefined, cart])
  },
)
