import type { ChatMessage, ChatRole } from '@/api/helpdesk/front/chat'
import { emoji, emojiPath } from '@/utils/content'
import type { ChatGoods, ChatOrder } from '@/utils/openChat'
import type { Amount, Id } from '@/utils/types'

export const TYPES = { text: '1', picture: '2', goods: '3', order: '4', question: '5', address: '6' } as const
export type Kind = keyof typeof TYPES

const ADDRESS_FIELDS = [
  'orderSn',
  'goodsImage',
  'goodsName',
  'goodsNum',
  'actualPayment',
  'receiverName',
  'receiverAreaInfo',
  'receiverAddress',
  'receiverMobile',
  'userDeliveryType',
  'orderProductReceiverList',
] as const

/** Fields of all kinds of messages. Any may be missing, because another phone has sent them. */
export interface Content extends Partial<ChatGoods & Omit<ChatOrder, 'orderProductList'>> {
  content?: string
  reply?: string
  pic?: string
  width?: Id
  height?: Id
  specValues?: string
  goodsNum?: Id
  actualPayment?: Amount
  receiverName?: string
  receiverAreaInfo?: string
  receiverAddress?: string
  receiverMobile?: string
  /** 1 while the member can still change and confirm the address. */
  userDeliveryType?: Id
  orderProductReceiverList?: { productShowPrice?: Amount }[]
}

/** Chat room that the server assigns. `userId` is the user on this side, the other fields are the partner. */
export interface SocketInfo {
  userId?: Id
  chatUserId?: Id
  chatRole?: ChatRole
}

export interface OutgoingMessage {
  kind: Kind
  content: Content
  /** Returns fields that replace the defaults of the `send_msg` event. */
  fields?: (room: SocketInfo) => object
}

/** Returns a message's kind and content. `kind` is undefined if the message cannot be read. */
export function readMessage({ msgType, msgContent }: Pick<ChatMessage, 'msgType' | 'msgContent'>) {
  const kind = (Object.keys(TYPES) as Kind[]).find((name) => TYPES[name] === String(msgType))
  try {
    const content: Content = JSON.parse(msgContent)
    const isSound = typeof content === 'object' && (kind !== 'text' || typeof content?.content === 'string')
    if (content && isSound) return { kind, content }
  } catch {
    // Broken JSON counts as an unreadable message.
  }
  return { kind: undefined, content: {} as Content }
}

const REFERENCES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

/** Returns a text message in which emoticon codes such as "[微笑]" stay text. */
export const plainSaying = (text: string): OutgoingMessage => ({
  kind: 'text',
  content: { content: text.replace(/[&<>"]/g, (sign) => REFERENCES[sign]) },
})

export function textSaying(typed: string): OutgoingMessage {
  const content = plainSaying(typed).content.content!.replace(/\[(.+?)\]/g, (code, title) => {
    const face = emoji.find((one) => one.title === title)
    return face ? `<img src="${emojiPath}${face.src}" alt="img">` : code
  })
  return { kind: 'text', content: { content } }
}

export const goodsSaying = ({ productId, goodsImage, goodsName, goodsPrice }: Content): OutgoingMessage => ({
  kind: 'goods',
  content: { productId, goodsImage, goodsName, goodsPrice },
})

export const orderSaying = ({ orderSn, orderStateValue, createTime }: Content, product: Content): OutgoingMessage => ({
  kind: 'order',
  content: { orderSn, orderStateValue, createTime, ...goodsSaying(product).content },
})

export const addressSaying = (card: Content): OutgoingMessage => ({
  kind: 'address',
  content: Object.fromEntries(ADDRESS_FIELDS.map((field) => [field, card[field]])),
})

const WIDEST = 300

/** Returns the size of a picture in rpx: a square if the message does not name the size. */
export function pictureBox(content: Content) {
  const [width, height] = [Number(content.width), Number(content.height)]
  if (!content.pic) return undefined
  if (!(width > 0 && height > 0)) return { width: WIDEST, height: WIDEST }
  return width > WIDEST ? { width: WIDEST, height: (height * WIDEST) / width } : { width, height }
}

const LABELS: Partial<Record<Kind, string>> = {
  picture: '[图片]',
  goods: '[商品]',
  order: '[订单]',
  address: '[地址消息]',
}

export const labelOf = (kind?: Kind) => (kind && LABELS[kind]) ?? ''

const MAX_PREVIEW = 1000

/** Converts the HTML of a text message to plain text. The result may contain "<", so never render it as HTML. */
export function plainOf({ content = '' }: Content) {
  // Cut first, because a manipulated long message could take seconds to convert. Lists show less than this anyway.
  const bare = content
    .slice(0, MAX_PREVIEW)
    .replace(/<img\b[^>]*>/gi, '[表情]')
    .replace(/<\/?(?:div|br|span)\b[^>]*>/gi, '')
  return new DOMParser().parseFromString(bare.replace(/</g, '&lt;'), 'text/html').body.textContent ?? ''
}

/** Returns a text that is the same for a sent message and for its echo from the server. */
export const gistOf = (content: Content) =>
  String(content.pic ?? content.orderSn ?? content.productId ?? plainOf(content))

/** Returns the text that stands for the last message in a conversation list. */
export function previewOf(message: Pick<ChatMessage, 'msgType' | 'msgContent'>) {
  const { kind, content } = readMessage(message)
  return kind === 'text' ? plainOf(content) : labelOf(kind)
}
