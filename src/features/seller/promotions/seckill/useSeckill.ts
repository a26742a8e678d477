import { seckillDatail, seckillStageList } from '@/api/promotion/seller/seckill'
import { modal } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, isOutcomeUnknown, Refusal, reportBriefly, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const ALL_ROWS = { pageSize: 10000 }

export const useSeckill = (seckillId: Id) =>
  useLoad(() => dataOf(seckillDatail({ seckillId })), { report: reportBriefly })

export const useStages = (seckillId: Id) =>
  useLoad(async () => (await dataOf(seckillStageList({ seckillId, ...ALL_ROWS }))).list ?? [], { report: sayNothing })

/** A save that got no answer says so in a dialog. */
export function reportSave(failure: unknown) {
  if (failure instanceof Refusal || !isOutcomeUnknown(failure)) reportBriefly(failure)
  else void modal({ title: '保存错误', content: JSON.stringify(failure) })
}
