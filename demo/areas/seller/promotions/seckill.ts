import { sameId, type Call } from '../../../core'
import type { Seckill } from '../../promotion/records'
import { plansOf } from './plans'

/** Returns the audit state of a seckill goods: 1 waiting, 2 approved, 3 refused. */
export const auditOf = ({ mark }: Seckill) => (mark === 'waiting' ? 1 : mark === 'refused' ? 3 : 2)

/** Returns the shop's goods in a seckill, or in one of its stages. */
export const signedUp = (call: Pick<Call, 'world' | 'seller'>, seckillId: unknown, stageId?: unknown) =>
  plansOf(call, 104).filter((one) => sameId(one.seckillId, seckillId) && (!stageId || sameId(one.stageId, stageId)))

/** Whether a goods is signed up. A refused goods does not count, so it can be signed up again. */
export const isSignedUp = (entries: Seckill[], goodsId: unknown) =>
  entries.some((one) => sameId(one.goodsId, goodsId) && auditOf(one) !== 3)
