import { beforeEach, expect, test, vi } from 'vitest'
import * as http from '@/platform/http'
import * as media from '@/platform/media'
import * as permissions from '@/platform/permissions'
import { question } from '@/platform/ui'
import { $selectImage, multifileUpload } from './pictures'
import { renewStores } from '@/store/define'

vi.mock('@/platform/http', { spy: true })
vi.mock('@/platform/media', { spy: true })
vi.mock('@/platform/permissions', { spy: true })

const file = { path: 'blob:1', size: 5 }
const [success, fail] = [vi.fn(), vi.fn()]

beforeEach(() => {
  renewStores()
  success.mockReset()
  fail.mockReset()
  vi.mocked(media.capturePhoto).mockReset().mockResolvedValue(file)
  vi.mocked(media.pickImages).mockReset().mockResolvedValue([file])
  vi.mocked(permissions.askPermission).mockReset().mockResolvedValue(1)
})

function choose(answer: number, options = {}) {
  const done = $selectImage(null, { success, fail, ...options })
  const sheet = question.value as { items: string[]; answer: (at: number) => void }
  sheet.answer(answer)
  return done.then(() => sheet.items)
}

test('pictures come from the source that the user chooses', async () => {
  expect(await choose(0)).toEqual(['拍摄', '从相册选择'])
  expect(media.capturePhoto).toHaveBeenCalled()
  expect(await choose(0, { sourceType: ['album'], count: 1 })).toEqual(['从相册选择'])
  expect(media.pickImages).toHaveBeenCalledWith(1)
  expect(success).toHaveBeenLastCalledWith({ errMsg: 'chooseImage:ok', tempFilePaths: ['blob:1'], tempFiles: [file] })
})

test('cancelling or a missing permission picks nothing, and only real errors call `fail`', async () => {
  await choose(-1)
  vi.mocked(permissions.askPermission).mockResolvedValueOnce(0)
  await choose(1)
  expect(media.pickImages).not.toHaveBeenCalled()
  vi.mocked(media.pickImages).mockRejectedValueOnce(new media.Cancelled())
  await choose(1)
  expect(fail).not.toHaveBeenCalled()
  vi.mocked(media.pickImages).mockRejectedValueOnce('broken')
  await choose(1)
  expect(fail).toHaveBeenCalledWith('broken')
  expect(success).not.toHaveBeenCalled()
})

const accepted = (path: string) => ({ state: 200, data: { path } })
const refused = { state: 255, msg: '图片过大' }

test.each([
  ['all accepted', [accepted('a'), accepted('b')], [accepted('a'), accepted('b')], { status: 200, msg: 'no errors' }],
  ['one file refused', [accepted('a'), refused, accepted('c')], [accepted('a'), accepted('c')], refused],
  [
    'one file without a response',
    [null, accepted('b')],
    [accepted('b')],
    expect.objectContaining({ status: 0, msg: expect.any(String) }),
  ],
  ['no file accepted', [refused], undefined, refused],
])('an upload reports the accepted files and the first failure: %s', async (_, answers, passed, failure) => {
  for (const answer of answers) {
    const upload = vi.mocked(http.uploadFile)
    if (answer) upload.mockResolvedValueOnce({ status: 200, data: JSON.stringify(answer) })
    else upload.mockRejectedValueOnce(new http.TransportFailure('offline'))
  }
  await multifileUpload({ fileArray: answers.map(String), params: { url: '/upload' }, success, fail })
  expect(success.mock.calls).toEqual(passed ? [[passed]] : [])
  expect(fail.mock.calls).toEqual([[failure]])
})
