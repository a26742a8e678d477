/*
 * Leads to a help text in three steps: the categories, the questions of one `categoryId`, then one
 * question with its reply by `problemId`. Both lists are paged by `current`.
 */
import { get } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const problemCategoryList = get('v3/spreader/front/problemCategory/list')<
  { current: number },
  Listing<{ categoryId: Id; categoryName: string }>
>

export const problemList = get('v3/spreader/front/problem/list')<
  { current: number; categoryId: Id },
  Listing<{ problemId: Id; problemContent: string }>
>

/** `problemReply` is HTML with escaped tags. */
export const problemDetail = get('v3/spreader/front/problem/detail')<
  { problemId: Id },
  { problemContent: string; problemReply?: string | null }
>
