/*
 * Holds the rules of a conversation: who its two sides are, what is unread, and which open pages
 * hear of a change. A message is stored, sent to the chat pages of both sides, marked as read if
 * the receiver is watching, and then shown in the client's contact lists. The data on each socket
 * decides which events it gets, so a connection hears nothing until its seat is filled.
 * Conversations are found by the chat ids of both sides, in either order.
 */
import type { ChatContact, ChatMessage, ChatRole } from '@/api/helpdesk/front/chat'
import type { TextFamily } from '@/api/helpdesk/seller/texts'
import { cents, escaped, refuse, timeText, yuan, type Call } from '../../core'
import { socketsOf } from '../../sockets'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import { storeOf } from '../goods/find'
import type { Order } from '../order/records'
import { SERVICE, type Message, type Talk } from './records'

export const NAMESPACE = '/chat'
const HISTORY_PAGE = 20

/** Data of a chat connection. `partner` is set once the chat page has entered its room. */
export interface Seat {
  /**
   * Chat id that the connection speaks as. For a shop this is its `vendorId`, not its `storeId`.
   */
  user?: number
  partner?: number
  /**
   * True for a connection that named no chat role. It gets changes of contacts and unread numbers
   * instead of the messages of one room.
   */
  isCentre?: boolean
}

/**
 * Tries the platform first, then the shops' vendor ids, then the members. All three share one
 * range of numbers, so a member whose id equals a vendor id would be taken for the shop.
 */
export function partyOf(world: World, id: number) {
  const party = (type: ChatRole, name: string, avatar: string, storeId = 0) => ({ type, id, name, avatar, storeId })
  const { platform_customer_service_name: name, platform_customer_service_logo: logo } = world.settings
  if (id === SERVICE) return party('admin', name, logo)
  const store = world.stores.find(({ vendorId }) => vendorId === id)
  if (store) return party('vendor', store.storeName, store.storeLogo, store.storeId)
  const member = memberOf(world, id)
  return party('member', member.memberNickName, member.memberAvatar)
}

/** Returns the chat id of a shop, or of the platform if there is no `storeId`. */
export const partnerOfStore = (world: World, storeId: unknown) =>
  Number(storeId) ? (storeOf(world, storeId) ?? refuse(255, '网店不存在')).vendorId : SERVICE

const isIn = ({ client, server }: Talk, user: number) => client === user || server === user
const otherOf = ({ client, server }: Talk, user: number) => (client === user ? server : client)
/**
 * Undefined for a conversation without messages, so callers must leave out empty ones or add a
 * message first.
 */
const lastOf = (talk: Talk) => talk.messages[talk.messages.length - 1]

const findTalk = (world: World, a: number, b: number) =>
  world.talks.find((talk) => isIn(talk, a) && otherOf(talk, a) === b)

/**
 * Creates the conversation if the two have none yet, so even a mere lookup can add an empty one.
 * `talksOf` leaves these out.
 */
export function talkBetween(world: World, a: number, b: number) {
  const known = findTalk(world, a, b)
  if (known) return known
  // The client is the side that seeks help: the member when talking to a shop, but the shop when
  // talking to the platform. If a shop `a` opens a talk with a member `b`, the sides are swapped
  // and `b` becomes the client.
  const [client, server] = b === SERVICE || partyOf(world, a).type === 'member' ? [a, b] : [b, a]
  const talk: Talk = { client, server, messages: [], visited: false, removed: false }
  world.talks.push(talk)
  return talk
}

/** Returns the user's conversations that contain messages, latest first. */
export const talksOf = (world: World, user: number) =>
  world.talks
    .filter((talk) => isIn(talk, user) && talk.messages.length)
    .sort((a, b) => lastOf(b).addTime.localeCompare(lastOf(a).addTime) || lastOf(b).msgId - lastOf(a).msgId)

/**
 * A user's own messages never count as unread for that user.
 */
const unreadBy = (talk: Talk, user: number) => talk.messages.filter(({ from, isRead }) => from !== user && !isRead)
export const unreadIn = (talks: Talk[], user: number) => talks.flatMap((talk) => unreadBy(talk, user)).length

export const textsOf = (world: World, storeId: number, family: TextFamily) =>
  world.chatTexts.filter((text) => text.storeId === storeId && text.family === family).sort((a, b) => a.sort - b.sort)

/**
 * The content travels as JSON text, and the sender's avatar is looked up anew each time, so old
 * messages show the current one.
 */
function onWire(world: World, { msgId, from, msgType, content, addTime, isRead, confirmState }: Message): ChatMessage {
  const { type, avatar } = partyOf(world, from)
  const sender = { sendUserType: type, sendUserId: from, sendUserAvatar: avatar, userType: type === 'member' ? 1 : 2 }
  return {
    msgId,
    msgType,
    msgContent: JSON.stringify(content),
    ...sender,
    msgState: isRead ? 1 : 2,
    addTime,
    confirmState,
  }
}

/** Returns the messages before `msgId`. The knob `count` sets their number. */
export function historyPage({ world, data, knobs }: Call, user: number, partner: number) {
  // A missing or zero id becomes Infinity, so the first page holds the latest messages.
  const before = Number(data.msgId) || Infinity
  const older = findTalk(world, user, partner)?.messages.filter(({ msgId }) => msgId < before) ?? []
  // Takes the end of the older messages: of 50 it returns the last 20, from index 30. Without the
  // lower limit of 0, 18 messages would give `slice(-2)` and return only two.
  return older.slice(Math.max(0, older.length - (knobs.count ?? HISTORY_PAGE))).map((one) => onWire(world, one))
}

/**
 * Sender and receiver come from the last message, so they change places when the other side
 * answers. `owner` only decides whose unread messages are counted.
 */
export function contactRow(world: World, talk: Talk, owner: number): ChatContact {
  const last = lastOf(talk)
  const { msgId, msgType, msgContent, addTime } = onWire(world, last)
  const [from, to] = [last.from, otherOf(talk, last.from)].map((id) => partyOf(world, id))
  return {
    ...{ msgId, msgType, msgContent, addTime },
    storeId: partyOf(world, talk.server).storeId,
    memberId: partyOf(world, talk.client).type === 'member' ? talk.client : 0,
    receiveMsgNumber: unreadBy(talk, owner).length,
    sendUserType: from.type,
    sendUserId: from.id,
    sendUserName: from.name,
    sendUserAvatar: from.avatar,
    sendUserStoreId: from.storeId,
    sendUserStoreName: from.type === 'member' ? '' : from.name,
    receiveUserType: to.type,
    receiveUserId: to.id,
    receiveUserName: to.name,
    receiveUserAvatar: to.avatar,
    receiveUserStoreId: to.storeId,
    receiveUserStoreName: to.type === 'member' ? '' : to.name,
  }
}

const seated = (world: World, fits: (seat: Seat) => unknown) =>
  socketsOf(world, NAMESPACE).filter(({ data }) => fits(data))
/**
 * Finds the pages on which the user has this very conversation open. A page showing another
 * partner does not count.
 */
const pagesOf = (world: World, talk: Talk, user: number) =>
  seated(world, (seat) => seat.user === user && seat.partner === otherOf(talk, user))
/**
 * Only the client's contact lists are found here, so the server side gets no contact events.
 */
const centresOf = (world: World, talk: Talk) => seated(world, (seat) => seat.isCentre && seat.user === talk.client)

/** Marks messages as read by `reader`: all of them, or only the given ones. */
export function markRead(world: World, talk: Talk, reader: number, only?: string[]) {
  // Only messages from the other side can become read, so the reader's own ids in `only` have no
  // effect. Without `only` all are marked, while an empty list marks none.
  const read = unreadBy(talk, reader).filter(({ msgId }) => !only || only.includes(String(msgId)))
  // Without a change no event is sent.
  if (!read.length) return
  for (const message of read) message.isRead = true
  const msgIds = read.map(({ msgId }) => msgId).join()
  for (const page of pagesOf(world, talk, otherOf(talk, reader))) page.emit('get_read_msg', { msgIds })
  // Counts what the client has not read, whichever side has just been reading.
  const change = { storeId: partyOf(world, talk.server).storeId, unreadNum: unreadBy(talk, talk.client).length }
  for (const centre of centresOf(world, talk)) centre.emit('unread_num_change', change)
}

export type Saying = Pick<Message, 'msgType' | 'content' | 'confirmState'>

/** Adds a message to a conversation and sends it to the open pages. Every message goes through here. */
export function deliver(world: World, talk: Talk, from: number, saying: Saying) {
  const message: Message = { msgId: world.newId(), from, addTime: timeText(), isRead: false, ...saying }
  talk.messages.push(message)
  // A new message undoes an earlier removal of the conversation.
  talk.removed = false
  const to = otherOf(talk, from)
  const watching = pagesOf(world, talk, to)
  for (const page of [...pagesOf(world, talk, from), ...watching]) page.emit('get_send_msg', onWire(world, message))
  // Comes after the message itself, so that pages know the message before they hear it was read,
  // and before the contact row, so that its unread number is already right. The platform counts as
  // having read at once, even with no page open.
  if (watching.length || to === SERVICE) markRead(world, talk, to)
  for (const centre of centresOf(world, talk)) centre.emit('contact_change', contactRow(world, talk, talk.client))
}

export const plainText = (text: string): Saying => ({
  msgType: '1',
  content: { content: escaped(text) },
})

/**
 * Needs an order with at least one line. The picture and name are those of the first line, while
 * the number adds up all lines, so lines of 2 and 3 pieces show 5. Without an address the
 * receiver's fields stay undefined.
 */
export const addressCard = (
  { orderSn, lines, actualPayment, address, userDeliveryType }: Order,
  confirmState = 0,
): Saying => ({
  msgType: '6',
  confirmState,
  content: {
    orderSn,
    goodsImage: lines[0].productImage,
    goodsName: lines[0].goodsName,
    goodsNum: lines.reduce((sum, line) => sum + line.productNum, 0),
    actualPayment: yuan(cents(actualPayment)),
    receiverName: address?.memberName,
    receiverAreaInfo: address?.addressAll,
    receiverAddress: address?.detailAddress,
    receiverMobile: address?.telMobile,
    userDeliveryType,
    orderProductReceiverList: lines.map(({ productId, productShowPrice }) => ({ productId, productShowPrice })),
  },
})

export const isShipped = (order: Order) => order.userDeliveryType === 1 && !!order.address && !order.gift

/** Lets the shop ask the buyer to check the address of an order. */
export function askAboutAddress(world: World, order: Order) {
  const vendor = partnerOfStore(world, order.storeId)
  deliver(world, talkBetween(world, order.memberId, vendor), vendor, addressCard(order))
}

/** Sends the shop's visible welcome text on the member's first visit. */
export function welcome(world: World, talk: Talk) {
  if (talk.visited) return
  // Set before the text is looked up, so a first visit counts even if the shop has no visible
  // welcome text.
  talk.visited = true
  const text = textsOf(world, partyOf(world, talk.server).storeId, 'auto').find(({ isShow }) => isShow)
  if (text) deliver(world, talk, talk.server, plainText(text.msgContent))
}
