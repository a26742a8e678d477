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

/** The fields of all kinds of message. It comes from another phone, so any may be missing. */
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
  /** 1: the address can still be changed and confirmed. */
  userDeliveryType?: Id
  orderProductReceiverList?: { productShowPrice?: Amount }[]
}

/** Who speaks with whom, as the server tells it. */
export interface SocketInfo {
  userId?: Id
  chatUserId?: Id
  chatRole?: ChatRole
}

/** What a page sends. */
export interface Saying {
  kind: Kind
  content: Content
  /** They replace the usual ones. */
  fields?: (room: SocketInfo) => object
}

/** A message's kind and content; no kind for one that cannot be read. */
export function readMessage({ msgType, msgContent }: Pick<ChatMessage, 'msgType' | 'msgContent'>) {
  const kind = (Object.keys(TYPES) as Kind[]).find((name) => TYPES[name] === String(msgType))
  try {
    const content: Content = JSON.parse(msgContent)
    const isSound = typeof content === 'object' && (kind !== 'text' || typeof content?.content === 'string')
    if (content && isSound) return { kind, content }
  } catch {
    // As good as none.
  }
  return { kind: undefined, content: {} as Content }
}

const REFERENCES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }

/** A text as it stands, without emoticons. */
export const plainSaying = (text: string): Saying => ({
  kind: 'text',
  content: { content: text.replace(/[&<>"]/g, (sign) => REFERENCES[sign]) },
})

export function textSaying(typed: string): Saying {
  const content = plainSaying(typed).content.content!.replace(/\[(.+?)\]/g, (code, title) => {
    const face = emoji.find((one) => one.title === title)
    return face ? `<img src="${emojiPath}${face.src}" alt="img">` : code
  })
  return { kind: 'text', content: { content } }
}

export const goodsSaying = ({ productId, goodsImage, goodsName, goodsPrice }: Content): Saying => ({
  kind: 'goods',
  content: { productId, goodsImage, goodsName, goodsPrice },
})

export const orderSaying = ({ orderSn, orderStateValue, createTime }: Content, product: Content): Saying => ({
  kind: 'order',
  content: { orderSn, orderStateValue, createTime, ...goodsSaying(product).content },
})

export const addressSaying = (card: Content): Saying => ({
  kind: 'address',
  content: Object.fromEntries(ADDRESS_FIELDS.map((field) => [field, card[field]])),
})

const WIDEST = 300

/** In rpx; a square for a picture that does not tell its size. */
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

const PREVIEW_MOST = 1000

/** The fragment of a text message as plain text: never to be drawn as markup. */
export function plainOf({ content = '' }: Content) {
  // No list shows more, and a message may be made to take seconds.
  const bare = content
    .slice(0, PREVIEW_MOST)
    .replace(/<img\b[^>]*>/gi, '[表情]')
    .replace(/<\/?(?:div|br|span)\b[^>]*>/gi, '')
  return new DOMParser().parseFromString(bare.replace(/</g, '&lt;'), 'text/html').body.textContent ?? ''
}

/** The same for a message and its echo. */
export const gistOf = (content: Content) =>
  String(content.pic ?? content.orderSn ?? content.productId ?? plainOf(content))

/** A last message in a list. */
export function previewOf(message: Pick<ChatMessage, 'msgType' | 'msgContent'>) {
  const { kind, content } = readMessage(message)
  return kind === 'text' ? plainOf(content) : labelOf(kind)
}
