import { expect, test, vi } from 'vitest'
import { hasJustCorrected, noteCorrection } from './taps'

test('a tap that corrects the field it leaves saves nothing, nor do those that follow at once', () => {
  const clock = vi.spyOn(performance, 'now')
  const tapAt = (ms: number) => {
    clock.mockReturnValue(ms)
    dispatchEvent(new PointerEvent('pointerdown'))
  }
  tapAt(1000)
  expect(hasJustCorrected()).toBe(false)
  tapAt(5000)
  clock.mockReturnValue(5010)
  noteCorrection()
  expect(hasJustCorrected()).toBe(true)
  tapAt(5200)
  expect(hasJustCorrected()).toBe(true)
  tapAt(5400)
  expect(hasJustCorrected()).toBe(true)
  // By key.
  expect(hasJustCorrected()).toBe(false)
  tapAt(6500)
  expect(hasJustCorrected()).toBe(false)
})
