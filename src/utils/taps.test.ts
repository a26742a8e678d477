import { expect, test, vi } from 'vitest'
import { hasJustCorrected, noteCorrection } from './taps'

test('if a tap on "save" corrects the field being left, neither it nor quick further taps save', () => {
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
  // A key press, without a new tap.
  expect(hasJustCorrected()).toBe(false)
  tapAt(6500)
  expect(hasJustCorrected()).toBe(false)
})

test('the page gets no moves of a trembling finger, but all moves of a real swipe', () => {
  const heard: number[] = []
  const follow = (event: TouchEvent) => heard.push(event.touches[0].clientX)
  const move = (...places: number[]) => {
    const touches = places.map((clientX) => ({ clientX, clientY: 0 }))
    document.body.dispatchEvent(Object.assign(new Event('touchmove', { bubbles: true }), { touches }))
  }
  const press = (clientX: number) => dispatchEvent(new PointerEvent('pointerdown', { clientX }))
  document.body.addEventListener('touchmove', follow)
  press(100)
  for (const place of [101, 96, 110, 102]) move(place)
  // Two fingers zoom a picture: each move counts, even if the first finger rests.
  press(200)
  move(200, 300)
  expect(heard).toEqual([110, 102, 200])
})
