/*
 * Mounts the side sheet with a hand-made list and checks when typed search text reaches the list's
 * search key.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive, ref, shallowRef } from 'vue'
import SideSheet from './SideSheet.vue'
import type { Sheet } from './sideLists'

test('typing an order number does not filter the list before the search is submitted', async () => {
  const searched = reactive({ key: '' })
  const asked = vi.fn()
  // `reload` reads the key at the moment of the call, so `asked` shows whether the key was set
  // before the reload.
  const list = { rows: [], pages: [], state: 'no_more_data', reload: () => asked(searched.key), next: vi.fn() }
  const side = { label: '我的订单', emptyText: '', list, searched }
  const sheet = { lists: [side], isOpen: ref(true), shown: shallowRef(side), open: vi.fn() }
  const place = document.createElement('div')
  createApp(() => h(SideSheet, { sheet: sheet as unknown as Sheet, own: 'member', send: vi.fn() })).mount(place)
  await nextTick()
  const input = place.querySelector('input')!
  // The spaces around the number must be gone in the submitted key.
  input.value = ' 2026 '
  input.dispatchEvent(new Event('input'))
  await nextTick()
  // Typing alone must leave the shared key untouched, since changing it would already filter the
  // list.
  expect(searched.key).toBe('')
  place.querySelector('form')!.dispatchEvent(new Event('submit'))
  expect(asked).toHaveBeenCalledWith('2026')
})
