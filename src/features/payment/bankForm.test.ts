/*
 * Checks how `bankFields` restores plain and encoded requests and rejects incomplete ones.
 */
import { expect, test } from 'vitest'
import { bankFields } from './bankForm'

test('in a signed request, spaces become "+" before decoding, and a stray "%" stays', () => {
  // Decoding `x%20y` first would turn its space into a "+".
  const options = JSON.stringify({ info: 'a b%2Bc', body: 'x%20y', sign: '100%' })
  const fields = { INFO: 'a+b+c', BODY: 'x y', SIGN: '100%', CONTENTTYPE: 'json' }
  expect([options, encodeURIComponent(options)].map(bankFields)).toEqual([fields, fields])
  expect(['', 'null', '{"info":"a"}'].map(bankFields)).toEqual([undefined, undefined, undefined])
})
