import { createApp, h, nextTick, ref } from 'vue'
import { expect, onTestFinished, test } from 'vitest'
import FormField from './FormField.vue'

test('spaces that an iPhone adds while a code is typed are ignored, and a code that is too long is cut', async () => {
  const place = document.body.appendChild(document.createElement('div'))
  const code = ref('')
  const app = createApp(() =>
    h(FormField, {
      kind: 'imgCode',
      placeholder: '',
      clearable: true,
      modelValue: code.value,
      'onUpdate:modelValue': (text: string) => (code.value = text),
    }),
  )
  app.mount(place)
  onTestFinished(() => (app.unmount(), place.remove()))
  const input = place.querySelector('input')!
  async function meet(event: string, text = input.value) {
    input.value = text
    input.dispatchEvent(new Event(event))
    await nextTick()
    return [input.value, code.value]
  }

  await meet('compositionstart')
  expect(await meet('input', 'a\u2006b\u2006c\u2006d')).toEqual(['a\u2006b\u2006c\u2006d', 'abcd'])
  place.querySelector<HTMLElement>('[aria-label="清空"]')!.click()
  expect(await meet('input')).toEqual(['', ''])
  expect(await meet('input', 'a\u2006b\u2006c\u2006d\u2006e')).toEqual(['a\u2006b\u2006c\u2006d\u2006e', 'abcd'])
  expect(await meet('compositionend')).toEqual(['abcd', 'abcd'])
})
