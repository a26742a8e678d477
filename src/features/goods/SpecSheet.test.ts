/*
 * Mounts the sheet under a parent that passes the quantity down and stores each update, then types
 * a Chinese full stop into the field. Both the stored quantity and the text in the field must
 * become plain.
 */
import { createApp, h, nextTick, ref } from 'vue'
import { expect, test } from 'vitest'
import SpecSheet from './SpecSheet.vue'

test('full-width characters in the quantity become plain ones: "2。5" is read as 2.5, not as 25', async () => {
  const quantity = ref<number | string>(1)
  const place = document.createElement('div')
  const app = createApp(() =>
    h(
      SpecSheet,
      {
        ...{ modelValue: true, specs: [], settling: false, atMost: false, quantity: quantity.value },
        'onUpdate:quantity': (typed: number | string) => (quantity.value = typed),
      },
      { about: () => null },
    ),
  )
  app.mount(place)
  const input = place.querySelector('input')!
  input.value = '2。5'
  input.dispatchEvent(new Event('input'))
  // Vue updates the field only on the next tick.
  await nextTick()
  expect([quantity.value, input.value]).toEqual(['2.5', '2.5'])
  app.unmount()
})
