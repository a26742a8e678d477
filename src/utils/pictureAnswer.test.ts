import { expect, test } from 'vitest'
import { pictureOf } from './pictureAnswer'

const png = Uint8Array.from({ length: 200_000 }, (_, at) => [137, 80, 78, 71, 13, 10, 26, 10, 0][at] ?? at % 251)
const base64 = Buffer.from(png).toString('base64')
const bytes = (text: string) => new TextEncoder().encode(text).buffer

test('pictureOf() accepts bytes, Base64 and an address', async () => {
  expect(await pictureOf(Promise.resolve(png.buffer))).toBe(`data:image/png;base64,${base64}`)
  expect(await pictureOf(base64.replace(/.{76}/g, '$&\r\n'))).toBe(`data:image/png;base64,${base64}`)
  expect(await pictureOf('/9j/4AAQ')).toBe('data:image/jpeg;base64,/9j/4AAQ')
  expect(await pictureOf('https://files.example/a.png')).toBe('https://files.example/a.png')
})

test.each([
  [bytes(' {"state":255,"msg":"店铺已关闭"}'), '店铺已关闭'],
  [{ state: 255, msg: '店铺已关闭' }, '店铺已关闭'],
  [bytes('<h1>Bad Gateway</h1>'), ''],
  [bytes(''), ''],
  ['javascript:alert(1)', ''],
  ['', ''],
  [null, ''],
])('pictureOf() throws a refusal for a response without a picture (case %#)', (given, message) =>
  expect(pictureOf(given)).rejects.toMatchObject({ name: 'Refusal', message }),
)
