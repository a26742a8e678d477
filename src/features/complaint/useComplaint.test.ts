/*
 * Sends a complaint from pages with different queries and checks the text that reaches the mocked
 * request.
 */
import { expect, test, vi } from 'vitest'
import { memberComplaintAdd } from '@/api/member/front/memberComplaint'
import type { Query } from '@/platform/page'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { useComplaint } from './useComplaint'

vi.mock('@/api/member/front/memberComplaint', () => ({
  memberComplaintAdd: vi.fn(async () => ({ state: 200, data: null })),
}))

test.each<[Query, string]>([
  [{ id: '12', type: 'store' }, '称重不足\n举报对象：网店 12'],
  [{ id: '7', type: 'video' }, '称重不足\n举报对象：作品 7'],
  // Opened from a chat with the platform, whose id is 0.
  [{ id: '0', type: 'store' }, '称重不足'],
  [{}, '称重不足'],
])('a complaint from %o names the reported shop or work, and has at most 500 characters', async (query, sent) => {
  const { result, close } = onPage(useComplaint, new Page('/report/index/index', query))
  result.form.reportContent = '称重不足'
  await result.submit()
  // The mock keeps the calls of earlier cases, so only the last one belongs to this case.
  expect(vi.mocked(memberComplaintAdd).mock.lastCall![0].reportContent).toBe(sent)
  // The form keeps the bare text of 4 characters. For shop 12 the added line has 11, so `room` is
  // 489, and 489 + 15 - 4 = 500.
  expect([result.form.reportContent, result.room + sent.length - 4]).toEqual(['称重不足', 500])
  close()
})
