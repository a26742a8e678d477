import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { drawCaptcha } from './drawing'
import SIdentify from './SIdentify.vue'
import VerificationCode from './VerificationCode.vue'

vi.mock('./drawing', async (load) => ({ ...(await load<object>()), drawCaptcha: vi.fn() }))

const drawn = () =>
  vi
    .mocked(drawCaptcha)
    .mock.lastCall![1].signs.map(({ text }) => text)
    .join('')

test('the captcha sends the same digits that it draws, also after a tap', () => {
  const box = document.createElement('div')
  const told: string[] = []
  createApp(() => h(VerificationCode, { onResult: ({ detail }) => told.push(detail.text) })).mount(box)
  box.querySelector('canvas')!.click()
  expect(told).toEqual([expect.stringMatching(/^\d{3}$/), drawn()])
})

test('the captcha draws the given code, and draws again when the code changes', async () => {
  const code = ref('a7')
  createApp(() => h(SIdentify, { identifyCode: code.value })).mount(document.createElement('div'))
  await nextTick()
  expect(drawn()).toBe('a7')
  code.value = '0815'
  await nextTick()
  expect(drawn()).toBe('0815')
})
