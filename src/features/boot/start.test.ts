/*
 * Checks when an Android phone counts as having consented.
 */
import { expect, test, vi } from 'vitest'

test.each([
  ['asks for consent', {}, false],
  ['does not ask for consent again if its app shell has done so', { consent: { asked: true } }, true],
])('an Android phone %s', async (_, services, consented) => {
  // Makes the import below evaluate the modules again, with the `appShell` of this case.
  vi.resetModules()
  window.appShell = { device: { platform: 'android' }, ...services }
  const { hasConsent } = await import('./start')
  expect(hasConsent()).toBe(consented)
})
