import type { Job } from '@/api/workcore/records'
import type { Query } from '@/platform/page'
import { globalData } from '@/utils/globalData'
import { joined, priceText, townOf, workAmount, workTime } from '../shared/texts'

/** Returns the first and last day of the work, as the backend writes them, joined by `by`. */
export const datesOf = ({ workStartDate: start, workEndDate: end }: Job, by: string) =>
  start && (start === end ? start : joined([start, end], by))

export const areaOf = (job: Job) => joined([townOf(job), job.district], ' ') || job.city

/** Returns the link and texts for sharing a job. `given` is the page's query, for a job without share code or id. */
export function shareOf(job: Job, given: Query = {}) {
  const code = job.shareCode || given.shareCode
  const query = code ? `shareCode=${encodeURIComponent(code)}` : `jobId=${job.jobId || given.jobId || ''}`
  const path = `/wc/job/detail?${query}`
  const pay = [Number(job.unitPrice) && priceText(job), workAmount(job, { hours: true })]
  return {
    query,
    path,
    preview: joined([...pay, datesOf(job, ' ~ '), workTime(job)]),
    link: {
      href: globalData.apiUrl.replace(/\/$/, '') + path,
      title: `${job.jobName || '找工'} · ${priceText(job)}`,
      summary: joined([joined([job.city, job.district], ''), datesOf(job, '~'), `${job.headcount || 1}人`, ...pay]),
      imageUrl: `${globalData.imgUrl}goods_detail/poster.png`,
    },
  }
}
