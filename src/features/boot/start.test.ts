import { expect, test, vi } from 'vitest'

test.each([
  ['is asked like any other', {}, false],
  ['whose shell has asked is not asked again', { consent: { asked: true } }, true],
])('an Android phone %s', async (_, services, consented) => {
  vi.resetModules()
  window.appShell = { device: { platform: 'android' }, ...services }
  const { hasConsent } = await import('./start')
  expect(hasConsent()).toBe(consented)
})
