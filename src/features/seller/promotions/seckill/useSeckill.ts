/*
 * Loads a seckill and its stages through `useLoad`; a failure goes to `reportBriefly` for the
 * seckill and `sayNothing` for the stages, and a missing stage list becomes an empty one.
 */
import { seckillDatail, seckillStageList } from '@/api/promotion/seller/seckill'
import { useLoad } from '@/utils/load'
import { dataOf, reportBriefly, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const ALL_ROWS = { pageSize: 10000 }

export const useSeckill = (seckillId: Id) =>
  useLoad(() => dataOf(seckillDatail({ seckillId })), { report: reportBriefly })

export const useStages = (seckillId: Id) =>
  useLoad(async () => (await dataOf(seckillStageList({ seckillId, ...ALL_ROWS }))).list ?? [], { report: sayNothing })
