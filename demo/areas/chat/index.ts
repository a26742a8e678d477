/*
 * Connects the chat to the rest of the demo: its records, its socket namespace, the emoticon
 * pictures, the event of a paid order, and hooks that act from outside the app. The order event
 * and the sending hooks use the same `deliver` as the sockets, so open pages show their messages
 * like any others. Past orders bring no address question when the event runs.
 */
import { defineArea, type Opening } from '../../area'
import { refuse, sameId } from '../../core'
import { socketsOf } from '../../sockets'
import { OWNER } from '../account/seed'
import { ownerMobile } from '../shop/seed'
import { askAboutAddress, deliver, isShipped, NAMESPACE, partnerOfStore, partyOf, plainText, talkBetween } from './chat'
import { greet } from './connection'
import { serveEmoticon } from './emoticons'
import { SERVICE } from './records'
import { makeCustomers, makeLongChat, makeTalks } from './seed'
import { makeTexts } from './texts'

const seller: Opening = { side: 'seller' }

export default defineArea({
  records: { talks: makeTalks, chatTexts: makeTexts, chatSounds: () => ({}) },
  adds: { members: makeCustomers },
  on: {
    'order-paid': (world, order) => void (!world.isPast && isShipped(order) && askAboutAddress(world, order)),
  },
  sockets: { [NAMESPACE]: greet },
  serves: { 'img/emoji/': (_, request, response) => serveEmoticon(request.url ?? '', response) },
  states: { 'long-chat': { about: 'The conversation with shop 102 has 2,000 messages', run: makeLongChat } },
  hooks: {
    'chat-say': {
      about:
        'Sends a chat message as "shop", "member" or "platform". An empty memberId or storeId stands for the platform',
      fields: { as: 'shop', memberId: String(OWNER), storeId: '102', text: '您要的货到了' },
      run: ({ world, data }) => {
        // An empty, zero or non-numeric id stands for the platform.
        const member = Number(data.memberId) ? partyOf(world, Number(data.memberId)).id : SERVICE
        const shop = partnerOfStore(world, data.storeId)
        // Each pair is the sender and then the receiver. The platform writes to the member if one
        // is given and otherwise to the shop, so an empty `memberId` with shop 102 sends to that
        // shop.
        const ends: Record<string, number[]> = {
          shop: [shop, member],
          member: [member, shop],
          platform: [SERVICE, member === SERVICE ? shop : member],
        }
        // An unknown `as` leaves both ends undefined. They are then equal, so the check below
        // refuses this case together with a party that would write to itself, as when both ids are
        // empty.
        const [from, to] = ends[data.as] ?? []
        if (from === to) refuse(255, '请写明谁对谁说')
        deliver(world, talkBetween(world, from, to), from, plainText(String(data.text ?? '')))
      },
    },
    'chat-card': {
      about: 'The shop asks the buyer to check the address of an order',
      fields: { orderSn: '' },
      run: ({ world, data }) => {
        // The delivery check is part of the search, so an order that exists but has no address, or
        // is a gift, is refused like an unknown number.
        const order = world.orders.find((one) => sameId(one.orderSn, data.orderSn) && isShipped(one))
        askAboutAddress(world, order ?? refuse(255, '没有这个待寄送的订单'))
      },
    },
    'chat-cut': {
      about: 'Drops the chat connections, as a weak network does',
      // Closes the connection underneath and not the socket itself. The client then sees a lost
      // transport, after which Socket.IO by default connects again, while a `disconnect` by the
      // server would keep it away.
      run: ({ world }) => socketsOf(world, NAMESPACE).forEach((socket) => socket.conn.close()),
    },
  },
  openings: {
    '/pages/chat/list': {},
    '/standard/chat/list': {},
    '/standard/chat/detail': { query: 'vid=102&sellerStoreId=102&receiveRole=vendor&fromlist=1&vName=老梁家果园' },
    '/seller_im/chatDetail': { ...seller, as: ownerMobile(102), query: `memberId=${OWNER}&chatName=陈秋月` },
    '/seller_im/list': seller,
    '/seller_im/index': seller,
    '/seller_im/set': seller,
    '/seller_im/chatSet/index': seller,
    '/seller_im/welcome/index': seller,
    '/seller_im/welcome/add': seller,
    '/seller_im/reply/index': seller,
    '/seller_im/reply/add': seller,
    '/seller_im/issue/index': seller,
    '/seller_im/issue/add': seller,
  },
})
