import { post } from '@/api/call'
import type { Id } from '@/utils/types'

/** Codes of areas by level ("cityCode"), several joined by ",". */
export const headlinesGetLevelHeadlinesIndex = post('v3/system/front/headlines/getLevelHeadlinesIndex')<
  Record<string, unknown>,
  { id: Id; title: string }[] | null
>
