import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { useKeyboard } from './useKeyboard'

test('a keyboard over the page is noticed, also as it closes while the field stays in use; zooming in is none', () => {
  const view = Object.assign(new EventTarget(), { height: 800, scale: 1 })
  vi.stubGlobal('visualViewport', view)
  const { result: isUp } = onPage(useKeyboard)
  const field = document.createElement('input')
  document.body.append(field)
  field.focus()
  const sized = (height: number, scale = 1) => {
    Object.assign(view, { height, scale }).dispatchEvent(new Event('resize'))
    return isUp.value
  }
  expect([sized(500), sized(800), sized(400, 2)]).toEqual([true, false, false])
})
