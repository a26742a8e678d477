import { shallowRef } from 'vue'
import { expect, test, vi } from 'vitest'
import type { DecoItem } from '@/components/deco/types'
import { useLiveBlocks } from './blocks'

const seckill = (info?: object) => ({ type: 'tupianzuhe', url_type: 'seckill', sele_style: 9, info }) as DecoItem

test.each([
  ['with a seckillId', seckill({ seckillId: 8 })],
  ['without a seckillId', seckill()],
])('on a topic page, a seckill block %s shows its goods', async (_, item) => {
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: { list: [{ productId: 1 }] } }))
  const list = shallowRef<DecoItem[]>([])
  const blocks = useLiveBlocks(list, 'topic')
  list.value = [blocks.awaiting(item)]
  blocks.fillBlocks()
  await vi.waitFor(() => expect(list.value).toMatchObject([{ waiting: false, list: [{ productId: 1 }] }]))
})
