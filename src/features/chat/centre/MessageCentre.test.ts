import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, shallowReactive } from 'vue'
import type { ChatContact } from '@/api/helpdesk/front/chat'
import { Page, providePage } from '@/platform/page/page'
import MessageCentre from './MessageCentre.vue'

const row = (storeId: number, sendUserStoreName: string) =>
  ({ storeId, sendUserType: 'admin', sendUserStoreName, receiveUserType: 'member', addTime: '' }) as ChatContact
const [service, complaints, shop] = [row(0, '客服'), row(0, '投诉处理'), row(5, '网店')]
const state = shallowReactive({ contacts: [service, complaints, shop] })
vi.mock('./useMessageCentre', () => ({
  useMessageCentre: () => ({ state, list: { loading: false }, categories: { loading: false } }),
}))
vi.mock('@/components/goods/RecommendGoods.vue', () => ({ default: { render: () => null } }))

test('if a member has two conversations with customer service, each is shown once after the list changes', async () => {
  const box = document.createElement('div')
  createApp({ setup: () => (providePage(new Page('/pages/index/information', {})), () => h(MessageCentre)) }).mount(box)
  state.contacts = [shop, service, complaints]
  await nextTick()
  expect(box.textContent?.match(/客服|投诉处理|网店/g)).toEqual(['网店', '客服', '投诉处理'])
})
