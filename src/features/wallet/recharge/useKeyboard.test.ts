/*
 * Checks `useKeyboard` against a simulated visible area that the test resizes.
 */
import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { useKeyboard } from './useKeyboard'

test('a smaller visible area means that the keyboard is open, unless the user has zoomed in', () => {
  const view = Object.assign(new EventTarget(), { height: 800, scale: 1 })
  // Must be in place before the hook starts, because it reads the full height once at that point.
  vi.stubGlobal('visualViewport', view)
  const { result: isUp } = onPage(useKeyboard)
  const field = document.createElement('input')
  document.body.append(field)
  field.focus()
  const sized = (height: number, scale = 1) => {
    Object.assign(view, { height, scale }).dispatchEvent(new Event('resize'))
    return isUp.value
  }
  // A height of 400 at scale 2 counts as 800, the full height, so zooming isn't taken for a
  // keyboard.
  expect([sized(500), sized(800), sized(400, 2)]).toEqual([true, false, false])
})
