/*
 * Handles the events of one chat connection and turns them into changes of the shared
 * conversations. `connect_success` must come first, because it ties the connection to a user whom
 * its login may speak for. A member with a chat role then enters the room at once, while a shop
 * enters with `vendor_change_room`. Events for a room work only once both the user and the partner
 * are set.
 */
import type { Socket } from 'socket.io'
import { ids, Refusal, type Fields } from '../../core'
import type { World } from '../../world'
import {
  deliver,
  markRead,
  partnerOfStore,
  partyOf,
  plainText,
  talkBetween,
  talksOf,
  textsOf,
  welcome,
  type Seat,
} from './chat'
import { SERVICE, type Talk } from './records'

const SERVICE_ANSWER = '您的问题已记下，客服会在工作时间（8:00-20:00）尽快答复您。'

/** Passes on an address card unchanged. The member's app can also send one in the shop's name (`sendRole` "vendor"). */
function sendCard(world: World, talk: Talk, { msg, sendRole, confirmState }: Fields) {
  const { storeId } = partyOf(world, talk.server)
  // The card must name an order of this member at this shop. Any other card is dropped without an
  // answer.
  const order = world.orders.find(
    (one) => one.orderSn === msg.orderSn && one.memberId === talk.client && one.storeId === storeId,
  )
  if (!order) return
  const card = { msgType: '6', content: msg }
  if (sendRole === 'vendor') return deliver(world, talk, talk.server, { ...card, confirmState: 0 })
  // In the member's own name only a confirmation goes through.
  if (Number(confirmState) !== 1) return
  // Confirms the earlier cards of the same order too, so that the history agrees with the new
  // card.
  for (const one of talk.messages)
    if (one.msgType === '6' && one.content.orderSn === order.orderSn) one.confirmState = 1
  deliver(world, talk, talk.client, { ...card, confirmState: 1 })
}

/** Sends a common question and its reply as two plain texts, because no page can show the type 5. */
function ask(world: World, talk: Talk, question: unknown) {
  const questions = textsOf(world, partyOf(world, talk.server).storeId, 'problem')
  // The text must match exactly. An unknown question is still sent, but gets no reply.
  const known = questions.find(({ msgContent }) => msgContent === question)
  deliver(world, talk, talk.client, plainText(String(question)))
  if (known) deliver(world, talk, talk.server, plainText(known.msgReply))
}

function send(world: World, talk: Talk, from: number, sent: Fields) {
  const msgType = String(sent.msgType)
  // `typeof null` is also "object", so the first check is needed to keep null out.
  if (!sent.msg || typeof sent.msg !== 'object') return
  if (msgType === '5' && from === talk.client) ask(world, talk, sent.msg.content)
  if (msgType === '6' && from === talk.client) sendCard(world, talk, sent)
  // Types 5 and 6 have been dealt with above and end here, as do unknown types. A common question
  // to the platform therefore does not get the standard answer below.
  if (!/^[1-4]$/.test(msgType)) return
  deliver(world, talk, from, { msgType, content: sent.msg })
  if (talk.server === SERVICE) deliver(world, talk, SERVICE, plainText(SERVICE_ANSWER))
}

/** Whether the connection may speak as this user: its login is the member, or the owner of the shop. */
function isOwn(socket: Socket, world: World, userId: number) {
  // The token is looked up on each call, so one that has been taken from the member stops working
  // on an open connection.
  const member = world.members.find(({ tokens }) => tokens.includes(String(socket.handshake.auth.token)))
  return (
    !!member && (member.memberId === userId || (!!member.storeId && partnerOfStore(world, member.storeId) === userId))
  )
}

export function greet(socket: Socket, world: World) {
  // This is the same object that `chat.ts` reads to find the open pages, so changing the seat
  // changes which events arrive.
  const seat: Seat = socket.data

  function on(event: string, run: (sent: Fields, acknowledge?: () => void) => void) {
    // Stops errors here, so that one bad event does not bring down the server. Refusals are
    // expected and dropped silently, while others are logged. A missing payload becomes an empty
    // object, so handlers can take it apart.
    socket.on(event, (sent, acknowledge) => {
      try {
        run(sent ?? {}, typeof acknowledge === 'function' ? acknowledge : undefined)
      } catch (error) {
        if (!(error instanceof Refusal)) console.error(error)
      }
    })
  }

  /** Runs a step in the connection's room. Events before entering a room are ignored. */
  function inRoom(run: (talk: Talk, user: number) => void) {
    if (seat.user && seat.partner) run(talkBetween(world, seat.user, seat.partner), seat.user)
  }

  function enter(partnerId: number) {
    const [own, partner] = [seat.user!, partnerId].map((id) => partyOf(world, id))
    // Two members, two shops or a user alone cannot share a room. The seat then keeps its earlier
    // partner.
    if (own.type === partner.type) return
    seat.partner = partner.id
    // A side that is not in the room gets the id 0, such as `vendorId` when a member talks to the
    // platform.
    const idOf = (type: string) => [own, partner].find((party) => party.type === type)?.id ?? 0
    const room = { userId: own.id, chatUserId: partner.id, chatRole: partner.type }
    socket.emit('get_room_info', { ...room, memberId: idOf('member'), vendorId: idOf('vendor') })
    if (own.type === 'member') inRoom((talk) => welcome(world, talk))
  }

  on('connect_success', ({ userId, role, chatRole, storeId }) => {
    // A shop owner's login fits two ids, the member's and the shop's, so the role must match the
    // id that was sent.
    if (!isOwn(socket, world, Number(userId)) || partyOf(world, Number(userId)).type !== role) return
    seat.user = Number(userId)
    // A connection without a chat role becomes a contact list and enters no room.
    seat.isCentre = !chatRole
    if (seat.isCentre) return
    if (role === 'member') enter(chatRole === 'admin' ? SERVICE : partnerOfStore(world, storeId))
    else if (chatRole === 'admin') socket.emit('assign_room_info', { chatUserId: SERVICE })
  })

  on('vendor_change_room', ({ chatRole, memberId }) => {
    if (seat.user) enter(chatRole === 'admin' ? SERVICE : Number(memberId))
  })

  on('send_msg', (sent) => inRoom((talk, user) => send(world, talk, user, sent)))

  on('read_msg', ({ msgIds }) => inRoom((talk, user) => markRead(world, talk, user, ids(msgIds))))

  // With a chat role this reads only the current room. Without one it reads all the user's
  // conversations, and the id comes from the event, so the login is checked again.
  on('member_read_all', ({ chatRole, userId }) => {
    if (chatRole) inRoom((talk, user) => markRead(world, talk, user))
    else if (isOwn(socket, world, Number(userId)))
      for (const talk of talksOf(world, Number(userId))) markRead(world, talk, Number(userId))
  })

  on('member_remove_contact', ({ userId, chatRole, chatStoreId }, acknowledge) => {
    if (!isOwn(socket, world, Number(userId))) return
    const talk = talkBetween(world, Number(userId), chatRole === 'admin' ? SERVICE : partnerOfStore(world, chatStoreId))
    talk.removed = true
    // Answers only if the app passed a callback, and only after the removal is done.
    acknowledge?.()
  })
}
