import { expect, test, vi } from 'vitest'
import { ocrImgInfo } from '@/api/oss/ocr'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui'
import { provideVerification } from './useVerification'

vi.mock('@/api/workcore/wc', () => {
  const call = async () => ({ state: 200, data: {} })
  return { dictionaries: call, verifyDetail: call, verifySave: call, verifySubmit: call, verifyWithdraw: call }
})
vi.mock('@/api/oss/ocr', () => ({ ocrImgInfo: vi.fn() }))

test('a card fills in its person, but for what is typed while it is being read', async () => {
  let read = (_: object) => {}
  vi.mocked(ocrImgInfo).mockReturnValue(new Promise((resolve) => (read = resolve as never)))
  const { detail, form, takeMaterial } = onPage(() => provideVerification(1)).result
  await vi.waitFor(() => expect(detail.data).toBeDefined())
  form.idCardNo = '1'
  takeMaterial('idCardFront', { url: 'https://a.test/1.png', path: '1.png' })
  form.realName = '叶春岚'
  read({ state: 200, data: { name: '叶春兰', idNumber: '332528198806150028' } })
  await vi.waitFor(() => expect(shownToast.value).toMatchObject({ text: '已识别并自动填入' }))
  expect(form).toMatchObject({ realName: '叶春岚', idCardNo: '332528198806150028', gender: '2' })
})
