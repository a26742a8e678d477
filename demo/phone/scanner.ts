/*
 * With the knob on, scanning takes typed text; dismissing the prompt rejects as `Cancelled`.
 */
import { knob, offer } from './parts/shell'

if (knob('scanner'))
  offer('media', {
    async scanCode() {
      const text = prompt('演示扫码：请输入二维码里的文字')
      if (text === null) throw Object.assign(new Error(), { name: 'Cancelled' })
      return text.trim()
    },
  })
