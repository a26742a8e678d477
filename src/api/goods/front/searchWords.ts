/*
 * Declares the GET call that loads words for a keyword, each with `searchGoodsNum`.
 */
import { get } from '@/api/call'
import type { Id } from '@/utils/types'

export const goodsSearchWordsList = get('v3/goods/front/goods/searchWords/list')<
  { keyWord: string; searchType: number; decoId: string },
  { wordsContent: string; searchGoodsNum: Id }[] | null
>
