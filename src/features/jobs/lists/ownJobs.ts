/*
 * Prepares the texts for an employer's own jobs: the time ranges to filter by, the status line
 * with its tone, and the short text about working time or amount of work. `sideText` shows dates
 * and hours for jobs paid by the hour, and otherwise a quantity or number of days with the
 * headcount.
 */
import type { Job } from '@/api/workcore/records'
import type { Tone } from '@/components/controls/types'
import { DateAdd, Format } from '@/utils/dates'
import { dayOf, daysFromTo, isWholePeriod, joined, parsePeriods, workUnit } from '../shared/texts'

export const RANGES = [
  { label: '近1个月', months: 1 },
  { label: '近3个月', months: 3 },
  { label: '近半年', months: 6 },
  { label: '全部时间', months: 0 },
]

/**
 * A range of 0 months gives `undefined`, which means no start date at all.
 */
export const rangeStart = (months: number, today = new Date()) =>
  months ? Format(DateAdd(today, 'm', -months)!, 'yyyy-MM-dd') : undefined

export function jobLook(job: Job): { tone: Tone; line: string } {
  const applied = `已报名 ${job.appliedCount ?? 0} 人`
  const looks: [Tone, string][] = [
    ['orange', '待发布 · 草稿未提交'],
    ['orange', '待支付 · 托管金额未支付'],
    ['green', applied],
    ['grey', `已录用 ${job.hiredCount || job.hiredApplicationCount || job.headcount || 0} 人 · 已招满`],
    ['grey', '已下架 · 不再匹配，未录用报名已取消'],
    ['grey', '已关闭'],
    ['grey', '已到期 · 已停止匹配'],
  ]
  // The status is the index into `looks`, so the order of that list matters. A missing or unknown
  // status falls back to a grey line with the number of applicants.
  const [tone, line] = looks[job.status ?? -1] ?? ['grey', applied]
  return { tone, line }
}

function clock(text?: string, withSeconds = false) {
  // For `8:05` the hour is padded to `08` and the seconds default to `00`. Text without a time
  // leaves `hour` undefined, which gives an empty string.
  const [, hour, minute, second = '00'] = /(\d{1,2}):(\d\d)(?::(\d\d))?/.exec(text ?? '') ?? []
  return hour ? joined([hour.padStart(2, '0'), minute, withSeconds && second], ':') : ''
}

function hoursText({ workStartDate, workEndDate, workPeriods }: Job) {
  if (!workStartDate) return ''
  const periods = parsePeriods(workPeriods).filter(isWholePeriod)
  // The first whole period gives the start and the last one the end. Without periods, the times
  // come from the job's own start and end dates.
  const start = clock(periods[0]?.start ?? workStartDate, true)
  const end = clock(periods.at(-1)?.end ?? workEndDate)
  return joined([dayOf(workStartDate), start && end ? `${start}-${end}` : joined([start, '起'], ' ')], ' ')
}

export function sideText(job: Job) {
  if (job.priceUnit?.includes('时')) return hoursText(job)
  // Without an end date the job counts as one day, and without a start date the span is 0 and is
  // not shown.
  const span = job.workStartDate ? daysFromTo(job.workStartDate, job.workEndDate || job.workStartDate) || 1 : 0
  const amount = Number(job.quantity)
  const unit = workUnit(job).replace('日', '天')
  return joined([
    amount > 0 ? `${amount} ${unit}` : span > 0 && `${span} 天`,
    Number(job.headcount) > 0 && `${job.headcount} 人`,
  ])
}
