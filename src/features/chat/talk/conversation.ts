import { shallowReactive } from 'vue'
import type { ChatMessage, ChatRole } from '@/api/helpdesk/front/chat'
import type { ChatBaseInfo } from '@/store'
import { $isShowTime } from '@/utils/dates'
import type { Id } from '@/utils/types'
import { readMessage, type Content, type Kind } from '../content'

export type OwnRole = 'member' | 'vendor'

const READ = 1
const UNREAD = 2
const CONFIRMED = 1
const PARTNER_USER_TYPE = { member: 2, vendor: 1 }

export interface Row {
  id: string
  kind?: Kind
  content: Content
  /** Undefined for the card that `appendSubject` adds: it is no message, and only this screen shows it. */
  message?: ChatMessage
  isOwn: boolean
  isRead: boolean
  isConfirmed: boolean
  hasTimeLine: boolean
}

/** Rows are rendered in blocks, so that a new row does not redraw a long list. */
export interface Block {
  key: number
  rows: Row[]
}
const BLOCK_ROWS = 20

export interface Conversation {
  own: OwnRole
  blocks: Block[]
  byId: Map<string, Row>
}

export const newConversation = (own: OwnRole): Conversation => ({ own, blocks: shallowReactive([]), byId: new Map() })

export const rowsOf = ({ blocks }: Conversation) => blocks.flatMap(({ rows }) => rows)
export const isListed = ({ byId }: Conversation, { msgId }: ChatMessage) => byId.has(String(msgId))

let lastKey = 0
const newBlock = (): Block => ({ key: ++lastKey, rows: shallowReactive([]) })

const rowOf = (own: OwnRole, message: ChatMessage): Row =>
  shallowReactive({
    id: String(message.msgId),
    ...readMessage(message),
    message,
    isOwn: message.sendUserType === own,
    isRead: Number(message.msgState) === READ,
    isConfirmed: Number(message.confirmState) === CONFIRMED,
    hasTimeLine: false,
  })

/** Whether the row fills the width of the list, without time line, avatar or read mark. */
export const isBare = ({ message, kind, isOwn }: Row) => !message || (kind === 'address' && !isOwn)

function stamp(row: Row, before?: Row) {
  row.hasTimeLine = !isBare(row) && (!before || $isShowTime(before.message?.addTime, row.message?.addTime))
}

function push({ blocks, byId }: Conversation, row: Row) {
  const last = blocks.at(-1)?.rows
  stamp(row, last?.at(-1))
  if (!last || last.length >= BLOCK_ROWS) blocks.push(newBlock())
  blocks.at(-1)!.rows.push(row)
  byId.set(row.id, row)
  return row
}

/** Adds a message at the end. Returns its row, or undefined if the message is already listed. */
export const append = (talk: Conversation, message: ChatMessage) =>
  isListed(talk, message) ? undefined : push(talk, rowOf(talk.own, message))

/** Adds a card for the goods or order that the chat was opened about. `picture` is the field with the goods picture. */
export function appendSubject(talk: Conversation, { source, showData }: ChatBaseInfo, picture: string) {
  const id = `main_${source}`
  if (!showData || (source !== 'goods' && source !== 'order') || talk.byId.has(id)) return
  const [product] = Array.isArray(showData.orderProductList) ? showData.orderProductList : []
  const content: Content = { ...showData, ...(source === 'goods' ? { goodsImage: showData[picture] } : product) }
  const flags = { isOwn: true, isRead: false, isConfirmed: false, hasTimeLine: false }
  push(talk, { id, kind: source, content, ...flags })
}

/**
 * Adds messages from the history (oldest first) in the right order. Those before the first listed message go to the
 * top. Listed messages only get new read and confirmation marks. Returns the new rows.
 */
export function fitIn(talk: Conversation, messages: ChatMessage[]) {
  const { blocks, byId, own } = talk
  const added: Row[] = []
  let place: { block: Block; at: number } | undefined
  for (const message of messages) {
    const row = rowOf(own, message)
    const known = byId.get(row.id)
    if (known) {
      known.isRead ||= row.isRead
      known.isConfirmed ||= row.isConfirmed
      const block = blocks.find(({ rows }) => rows.includes(known))!
      place = { block, at: block.rows.indexOf(known) + 1 }
      continue
    }
    if (place?.block.rows[place.at] && !place.block.rows[place.at].message) place.at++
    if (!place || (place.at >= BLOCK_ROWS && place.at === place.block.rows.length)) {
      const block = newBlock()
      blocks.splice(place ? blocks.indexOf(place.block) + 1 : 0, 0, block)
      place = { block, at: 0 }
    }
    place.block.rows.splice(place.at++, 0, row)
    byId.set(row.id, row)
    added.push(row)
  }
  rowsOf(talk).forEach((row, at, all) => stamp(row, all[at - 1]))
  return added
}

/** Whether a live message belongs to this conversation. */
export function accepts({ own, blocks }: Conversation, message: ChatMessage, ids: { userId?: Id; chatUserId?: Id }) {
  const isFrom = (id?: Id) => String(message.sendUserId) === String(id)
  const hasOwnRole = message.sendUserType === own
  if (hasOwnRole && isFrom(ids.userId)) return true
  if (own === 'member') return !blocks.length || isFrom(ids.chatUserId)
  return (['member', 'admin'] as ChatRole[]).includes(message.sendUserType) && isFrom(ids.chatUserId)
}

/** Marks all address cards of an order as confirmed if the new card is a confirmation. */
export function mergeCards(talk: Conversation, card: Row) {
  if (!card.isConfirmed) return
  for (const row of rowsOf(talk))
    if (row.kind === 'address' && row.content.orderSn === card.content.orderSn) row.isConfirmed = true
}

/** Returns the IDs of the received messages that are still unread, joined by ",". */
export const unreadIds = (own: OwnRole, messages: (ChatMessage | undefined)[]) =>
  messages
    .filter((one) => one && Number(one.userType) === PARTNER_USER_TYPE[own] && Number(one.msgState) === UNREAD)
    .map((one) => one!.msgId)
    .join()

export function markRead({ byId }: Conversation, msgIds: unknown) {
  for (const id of String(msgIds ?? '').split(',')) {
    const row = byId.get(id)
    if (row) row.isRead = true
  }
}
