import { createApp, h, nextTick } from 'vue'
import { expect, test } from 'vitest'
import AskDialog from './AskDialog.vue'

test('a dialog that is open from the start takes the focus, and returns it when it closes', async () => {
  const [button, root] = ['button', 'div'].map((name) => document.body.appendChild(document.createElement(name)))
  button.focus()
  const app = createApp({ render: () => h(AskDialog, { show: true, title: '投票成功' }) })
  app.mount(root)
  await nextTick()
  expect(document.activeElement?.getAttribute('role')).toBe('alertdialog')
  app.unmount()
  expect(document.activeElement).toBe(button)
})
