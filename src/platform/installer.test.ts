/*
 * Signs a small package with a fresh key pair and runs it through `installPackage`, whose error
 * code shows whether the signature check or the installer stopped it.
 */
import { expect, test } from 'vitest'
import { installPackage } from './installer'

test('only packages that the maker has signed are installed', async () => {
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const { privateKey, publicKey } = await crypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])
  // The key is passed as Base64 of its SPKI form, because `installPackage` decodes and imports it
  // that way.
  const key = btoa(String.fromCharCode(...new Uint8Array(await crypto.subtle.exportKey('spki', publicKey))))
  const signature = await crypto.subtle.sign(algorithm, privateKey, new TextEncoder().encode('new app'))
  const outcome = (text: string, signed: ArrayBuffer | null, by: string) =>
    installPackage({ file: new Blob([text]), signature: signed }, {}, by).catch(({ code }) => code)

  // -2: the signature is valid, but a browser cannot install. -1: the signature was refused.
  expect(await outcome('new app', signature, key)).toBe(-2)
  expect(await outcome('other app', signature, key)).toBe(-1)
  expect(await outcome('new app', null, key)).toBe(-1)
  expect(await outcome('new app', signature, '')).toBe(-1)
})
