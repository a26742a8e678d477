import { sameId, type Call } from '../../../core'
import type { Seckill } from '../../promotion/records'
import { plansOf } from './plans'

/** 1 waiting, 2 passed, 3 refused. */
export const auditOf = ({ mark }: Seckill) => (mark === 'waiting' ? 1 : mark === 'refused' ? 3 : 2)

/** The shop's goods in a seckill, or in one stage of it. */
export const signedUp = (call: Pick<Call, 'world' | 'seller'>, seckillId: unknown, stageId?: unknown) =>
  plansOf(call, 104).filter((one) => sameId(one.seckillId, seckillId) && (!stageId || sameId(one.stageId, stageId)))

/** A refused goods may try again. */
export const isSignedUp = (entries: Seckill[], goodsId: unknown) =>
  entries.some((one) => sameId(one.goodsId, goodsId) && auditOf(one) !== 3)
