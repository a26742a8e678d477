/*
 * Lists a seller's messages, counts the unread ones and marks messages as read.
 */
import { get, post } from '@/api/call'
import type { Listing } from '@/utils/request'
import type { Id } from '@/utils/types'

export interface SellerMessage {
  receiveId: Id
  msgContent: string
  msgSendTime: string
  /** 1 read. */
  msgState?: number | null
  /** JSON: the `type` of the page to open and its parameters. */
  msgLinkInfo: string
}

export const mobileMsgList = get('v3/msg/seller/mobile/msg/list')<
  { current: number; pageSize?: number },
  Listing<SellerMessage>
>

export const mobileMsgUnReadCount = post('v3/msg/seller/mobile/msg/unReadCount')<void, number>

/**
 * The type allows both fields to be left out, so the caller has to choose: `isReadALL` for
 * everything, or `receiveIds` for particular messages.
 */
export const mobileMsgRead = post('v3/msg/seller/mobile/msg/read')<{ isReadALL?: true; receiveIds?: Id }, null>
