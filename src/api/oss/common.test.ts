/*
 * Checks the file name that `upload` passes to `sendFile` with `named` set: digits, a dot and the
 * extension after the name's last dot, or jpg without one.
 */
import { expect, test, vi } from 'vitest'
import { sendFile } from '@/utils/pictures'
import { upload } from './common'

vi.mock('@/utils/pictures', () => ({ sendFile: vi.fn() }))

test.each([
  ['梨.果.png', 'png'],
  ['IMG_2031', 'jpg'],
  [undefined, 'jpg'],
])('a file named %s is stored with the extension %s', (name, extension) => {
  // Not awaited, so the next line passes only if `upload` calls `sendFile` synchronously.
  void upload({ path: 'blob:https://shop.test/2f1c-9a', size: 1, name }, { named: true })
  expect(vi.mocked(sendFile).mock.lastCall![0].formData!.fileName).toMatch(new RegExp(`^\\d+\\.${extension}$`))
})
