/*
 * Lists, counts and marks as read the messages that `shopRows` picks for the calling shop. Reading
 * writes to the message objects, which the later count and list calls use.
 */
import type * as calls from '@/api/msg/seller/msg'
import { shopRows } from '../../../areas/shop/own'
import { ids, paged, sameId, say, type Answers, type Call } from '../../../core'

const messagesOf = (call: Pick<Call, 'world' | 'seller'>) => shopRows(call, call.world.sellerMessages)

export default {
  'GET v3/msg/seller/mobile/msg/list': (call) => paged(call, messagesOf(call)),
  'POST v3/msg/seller/mobile/msg/unReadCount': (call) => messagesOf(call).filter(({ msgState }) => !msgState).length,
  'POST v3/msg/seller/mobile/msg/read': (call) => {
    const { isReadALL, receiveIds } = call.data
    for (const message of messagesOf(call)) {
      // A set `isReadALL` marks every message of the shop, and `receiveIds` is then not looked at.
      if (isReadALL || ids(receiveIds).some((id) => sameId(id, message.receiveId))) message.msgState = 1
    }
    return say('已标记为已读')
  },
} satisfies Answers<typeof calls>
