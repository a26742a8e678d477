/*
 * Checks which addresses `webAddress` lets through and which host name `foreignHost` then shows
 * for them.
 */
import { expect, test } from 'vitest'
import { foreignHost, webAddress } from './webAddress'

test.each([
  'javascript:alert(1)//https://a.example',
  'data:text/html,x',
  '//a.example',
  '/pages',
  'https://',
  undefined,
])('%s does not open', (address) => expect(webAddress(address)).toBe(''))

// Text before an `@` is user information, so the third address leads to `bank.example` although it
// begins with the app's own host.
test.each([
  [`${location.origin}/pages/index/index`, ''],
  ['https://bank.example/pay', 'bank.example'],
  [`https://${location.host}@bank.example/`, 'bank.example'],
  [`https://${location.hostname}.bank.example/`, `${location.hostname}.bank.example`],
])('%s is shown as the site "%s"', (address, host) => expect(foreignHost(webAddress(address))).toBe(host))
