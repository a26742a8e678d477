/*
 * Drives `useLiveBlocks` with a stubbed `fetch` and watches what it writes back into the shared
 * list, on a topic page and on the home tab.
 */
import { shallowRef } from 'vue'
import { expect, test, vi } from 'vitest'
import type { DecoItem } from '@/components/deco/types'
import { useLiveBlocks } from './blocks'

/**
 * Style 9 and this `url_type` are what `shows` looks for. With other values the block has no
 * source and would not be loaded.
 */
const seckill = (info?: object) => ({ type: 'tupianzuhe', url_type: 'seckill', sele_style: 9, info }) as DecoItem

test.each([
  ['with a seckillId', seckill({ seckillId: 8 })],
  ['without a seckillId', seckill()],
])('on a topic page, a seckill block %s shows its goods', async (_, item) => {
  vi.stubGlobal('fetch', async () => Response.json({ state: 200, data: { list: [{ productId: 1 }] } }))
  const list = shallowRef<DecoItem[]>([])
  const blocks = useLiveBlocks(list, 'topic')
  // `awaiting` has to mark the block first, since `fillBlocks` without `anew` skips unmarked ones.
  list.value = [blocks.awaiting(item)]
  blocks.fillBlocks()
  await vi.waitFor(() => expect(list.value).toMatchObject([{ waiting: false, list: [{ productId: 1 }] }]))
})

test.each([
  ['disappear if the seckill has ended', () => Response.json({ state: 200, data: null }), undefined],
  ['disappear if the backend refuses', () => Response.json({ state: 255, msg: '活动已结束' }), undefined],
  ['stay after a lost response', () => Response.error(), [{ productId: 1 }]],
])('when the home tab is pulled down, the goods of a seckill %s', async (_, respond, shown) => {
  vi.stubGlobal('fetch', async () => respond())
  const list = shallowRef<DecoItem[]>([{ ...seckill({ seckillId: 8 }), list: [{ productId: 1 }], waiting: true }])
  useLiveBlocks(list, 'home').fillBlocks({ anew: true })
  // `waiting` turns false in the same write that sets the goods, so the list can be checked right
  // after.
  await vi.waitFor(() => expect(list.value[0].waiting).toBe(false))
  expect(list.value[0].list).toEqual(shown)
})
