import { shallowRef } from 'vue'
import { mobileOverviewAnalysisPresentData, type PresentData } from '@/api/statistics/seller/overview'
import { usePage } from '@/platform/page'
import { Format } from '@/utils/dates'
import { useLoad } from '@/utils/load'
import { dataOf, reportLost } from '@/utils/request'

/** First and last day, as YYYY-MM-DD. */
export type Range = [string, string]

const slashed = (day: string) => day.replaceAll('-', '/')

/** Loads the shop's figures: for the backend's default period whenever the page is shown, or for a chosen range. */
export function useFigures() {
  const waiting = shallowRef<NonNullable<PresentData['sellerWaitDeal']>>()
  /** Figures and date share one object, so that figures never show with the date of another period. */
  const shown = shallowRef({ data: undefined as PresentData | undefined, date1: Format(new Date(), 'yyyy/MM/dd') })
  let range: Range | undefined

  async function ask(asked = range) {
    const [startTime, endTime] = asked ?? ['', '']
    const data = await dataOf(mobileOverviewAnalysisPresentData({ startTime, endTime }))
    if (!asked) waiting.value = data.sellerWaitDeal ?? {}
    return { data, date1: asked ? asked.map(slashed).join(' - ') : slashed(data.statsTime ?? '') }
  }
  usePage().on('show', () => void (range = undefined))
  const load = useLoad(ask, { onShow: true, onLoad: (taken) => (shown.value = taken), report: reportLost })

  function getAnalysisData(days?: Range) {
    range = days
    return load.reload()
  }

  return { load, shown, waiting, getAnalysisData }
}
