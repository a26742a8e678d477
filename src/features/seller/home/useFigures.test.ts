import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { useFigures } from './useFigures'

const answers: ((answer: object) => void)[] = []
vi.mock('@/api/statistics/seller/overview', () => ({
  mobileOverviewAnalysisPresentData: () => new Promise((answer) => answers.push(answer)),
}))
const figures = (n: number) => ({
  state: 200,
  data: { statsTime: '2026-05-20', sellerTodaySummary: { orderPayNum: n }, sellerWaitDeal: { deliverOrderNum: n } },
})

test('a late response for the default period updates the to-dos, but not the figures of a chosen range', async () => {
  const { shown, waiting, getAnalysisData } = onPage(useFigures).result
  const asked = getAnalysisData(['2026-05-01', '2026-05-01'])
  answers[1](figures(2))
  await asked
  answers[0](figures(1))
  await vi.waitFor(() => expect(waiting.value?.deliverOrderNum).toBe(1))
  const refused = getAnalysisData(['2026-04-01', '2026-04-09'])
  answers[2]({ state: 255, msg: '不行' })
  await refused
  expect([shown.value.date1, shown.value.data?.sellerTodaySummary?.orderPayNum]).toEqual(['2026/05/01 - 2026/05/01', 2])
  expect(waiting.value?.deliverOrderNum).toBe(1)
})
