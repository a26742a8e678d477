import { expect, test } from 'vitest'
import { installPackage } from './installer'

test('only what the maker signed is handed to the phone', async () => {
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const { privateKey, publicKey } = await crypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])
  const key = btoa(String.fromCharCode(...new Uint8Array(await crypto.subtle.exportKey('spki', publicKey))))
  const signature = await crypto.subtle.sign(algorithm, privateKey, new TextEncoder().encode('new app'))
  const outcome = (text: string, signed: ArrayBuffer | null, by: string) =>
    installPackage({ file: new Blob([text]), signature: signed }, {}, by).catch(({ code }) => code)

  // The browser itself cannot install (-2); -1 is what never got so far.
  expect(await outcome('new app', signature, key)).toBe(-2)
  expect(await outcome('other app', signature, key)).toBe(-1)
  expect(await outcome('new app', null, key)).toBe(-1)
  expect(await outcome('new app', signature, '')).toBe(-1)
})
