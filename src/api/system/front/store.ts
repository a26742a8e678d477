/*
 * Types two reads of a shop's headlines; the index result may be null, so check it before looping.
 */
import { get } from '@/api/call'
import type { Headline, StoreHeadline } from '@/api/system/front/headlines'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const storeHeadlinesIndex = get('v3/system/front/store/headlines/index')<{ storeId: Id }, StoreHeadline[] | null>

/**
 * The open record accepts any key, so the compiler won't catch a misspelt filter.
 */
export const storeHeadlinesList = get('v3/system/front/store/headlines/list')<
  Record<string, unknown>,
  Listing<Headline>
>
