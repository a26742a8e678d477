/*
 * Holds what a job application shows for each numeric status, once in the worker's wording and
 * once in the employer's, plus the action that cancels an application. The worker's entries add
 * notes and amount labels, while the employer's have just text and tone. The caller supplies the
 * rule quoted in the cancel dialog and the `reload` that runs after a success.
 */
import type { JobApplication } from '@/api/workcore/records'
import { cancelApplication } from '@/api/workcore/wc'
import type { Tone } from '@/components/controls/types'
import { modal, toast } from '@/platform/ui'
import { accepted } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { failsWith } from '../shared/client'
import { dateTime, joined } from '../shared/texts'

interface Look {
  text: string
  tone: Tone
  note?: (row: JobApplication) => string
  /** Label of the amount. Statuses without this label show no amount. */
  amount?: string
}

export const WORKER_LOOKS: Record<number, Look> = {
  1: { text: '已报名', tone: 'red', note: () => '待顾户确认；确认前可随时取消', amount: '按顾户出价' },
  2: { text: '顾户已拒绝', tone: 'grey', note: () => '顾户已拒绝，可继续找别的活' },
  3: {
    text: '顾户已录用',
    tone: 'green',
    note: ({ workStartDate: start }) =>
      start ? `已生成订单，等 ${dateTime(start, true)} 开工` : '已生成订单，请到「我的订单」查看开工安排',
    amount: '预计实收',
  },
  4: {
    text: '已取消',
    tone: 'grey',
    note: (row) => joined([row.handleRemark || '已取消报名', row.handleTime && dateTime(row.handleTime)]),
  },
}

export const EMPLOYER_LOOKS: Record<number, Look> = {
  1: { text: '待顾户确认', tone: 'orange' },
  2: { text: '已拒绝', tone: 'red' },
  3: { text: '已录用', tone: 'green' },
  4: { text: '已取消', tone: 'grey' },
}

export const useCancelApplication = (rule: string, reload: () => unknown) =>
  useSubmit(
    async (applicationId: Id, job: string) => {
      // Without a confirmation the submit ends here, so no request, toast or reload follows.
      if (!(await modal({ title: '取消报名', content: `${job}\n${rule}` }))) return
      // If this throws, the toast and the reload are skipped, so a failed cancellation is not
      // announced as done.
      await accepted(cancelApplication({ applicationId, reason: '员工主动取消报名' }))
      toast('已取消报名')
      await reload()
    },
    { report: failsWith('取消失败'), each: (applicationId) => applicationId },
  )
