/*
 * Runs `useSelection` on a reactive list with one work per situation and compares the chosen ids
 * for each batch action.
 */
import { expect, test } from 'vitest'
import { reactive } from 'vue'
import type { ShopWork } from '@/api/video/seller/video'
import { useSelection } from './useSelection'

const works = [
  { videoId: 'on', auditState: 4, state: 2, stateValue: '上架' },
  { videoId: 'off', auditState: 4, state: 4, stateValue: '下架' },
  { videoId: 'waits', auditState: 3, state: 1, stateValue: '待审核' },
  { videoId: 'refused', auditState: 2, state: 3, stateValue: '审核失败' },
] as ShopWork[]

test.each([
  ['下架', ['on']],
  ['上架', ['off']],
  ['删除', ['off', 'refused']],
] as const)('the action "%s" can select only the works %j, even if they load later', (word, ids) => {
  // The list starts empty and is filled after `choose`, which proves that the selectable works are
  // computed from the current rows.
  const list = reactive({ rows: [] as ShopWork[], refresh: async () => {} })
  const { choose, tickAll, chosen, operation } = useSelection(list)
  choose(word)
  list.rows = works
  tickAll()
  expect(chosen.value).toEqual(ids)
  // A second `choose` ends the open selection whatever word it gets.
  choose('上架')
  expect([operation.value, chosen.value]).toEqual([undefined, []])
})
