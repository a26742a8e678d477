import { get } from '@/api/call'
import type { SeckillDetail } from '@/api/promotion/front/seckill'
import type { Amount } from '@/utils/types'

export type UsualDetail = Omit<SeckillDetail, 'seckillPrice'> & { usualPrice: Amount }

export const usualDetail = get('v3/promotion/front/usual/detail')<Record<string, unknown>, UsualDetail>
