import { getBytes } from '@/api/call'
import type { Id } from '@/utils/types'

export const POSTER_PATH = 'v3/integral/front/integral/goods/share/sharePosters'

export const integralShareSharePosters = getBytes(POSTER_PATH)<{ integralProductId: Id; source: 0 }>
