/*
 * Checks which number is dialled from a shop's text, through both ways of dialling.
 */
import { expect, test, vi } from 'vitest'
import { callPhone } from './calls'

/**
 * Hoisted so that the shell exists before `./calls` is imported.
 */
const shell = vi.hoisted(() => {
  const calls: { callPhone?: (number: string) => void } = {}
  window.appShell = { calls }
  return calls
})

test.each([
  ['13800138000/13900139000', '13800138000'],
  ['0578-806 1234；13900139000', '05788061234'],
  ['4008001234,2', '4008001234,2'],
  ['售后/投诉：0578-8061234', '05788061234'],
])('%s dials %s, in a browser and in a native shell', (written, dialled) => {
  const assign = vi.fn()
  vi.stubGlobal('location', { assign })
  // Without this method the browser's `tel:` link is used; adding it later must take effect at
  // once.
  delete shell.callPhone
  callPhone(written)
  expect(assign).toHaveBeenCalledWith(`tel:${dialled}`)
  shell.callPhone = vi.fn()
  callPhone(written)
  expect(shell.callPhone).toHaveBeenCalledWith(dialled)
})
