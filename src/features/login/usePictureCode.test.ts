/*
 * Checks that `usePictureCode` keeps a picture and its key together with the code typed for it.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { usePictureCode } from './usePictureCode'

const getCaptcha = vi.hoisted(() => vi.fn())
vi.mock('@/api/captcha/common', () => ({ getCaptcha }))

test('a reload of outdated data keeps the picture whose code is already typed', async () => {
  // The key is the number of requests so far, so key `1` at the end shows that the first picture
  // is still in use.
  getCaptcha.mockImplementation(async () => ({ state: 200, data: { key: `${getCaptcha.mock.calls.length}` } }))
  const { page, result, close } = onPage(() => usePictureCode({ imgCode: 'ab3d' }))
  await vi.waitFor(() => expect(result.picture.data).toBeDefined())
  page.invalidate()
  page.renew()
  await new Promise((resolve) => setTimeout(resolve))
  expect(result.pictureCode()).toEqual({ verifyCode: 'ab3d', verifyKey: '1' })
  close()
})
