import type { GoodsInfo } from '@/api/goods/front/goods'
import type { Id } from '@/utils/types'
import type { TopicPlace } from './topicChain'

/** The link of a decoration entry: the page or address that a tap opens. */
export interface DecoLink {
  url_type?: string
  /** The link type of records without `url_type`. */
  type?: string
  url?: any
  info?: Record<string, any> | null
  id?: Id
  title?: string
  name?: string
  /** If `login_check` and `lunbo_check_id` are set, the backend must allow the link first. */
  login_check?: Id
  lunbo_check_id?: Id
  stageId?: Id
  urlInfo?: { info?: Id }
  data?: any
}

/** A picture, icon or slide. */
export interface DecoEntry extends DecoLink {
  img?: any
  width?: number
  height?: number
  bg_color?: string
  main_title?: string
  sub_title?: string
}

export interface DecoVideo {
  videoId: Id
  videoName: string
  videoImage: string
  clickNum: Id
  introduction?: string
  labelId?: Id
  authorId?: Id
}

export interface DecoLive {
  liveId: Id
  liveName: string
  liveCover: string
}

export interface Headline {
  id: Id
  title: string
  imgPath?: string
  /** A link as JSON. Without it, the headline's own page opens. */
  urlInfo?: string
}

/** One block of a decorated page. Its type decides which other fields it has. */
export interface DecoItem extends DecoEntry {
  type: string
  is_show?: number | boolean
  /** The block's content is still loading. Its space on the page is reserved. */
  waiting?: boolean
  [field: string]: any
}

export type DecoGoods = GoodsInfo

/** The page on which a link is tapped: its properties, and the actions that some links need. */
export interface LinkPlace extends TopicPlace {
  /** The shop's id, on a shop's home. Seckill and group-buy links then open this shop's lists. */
  vid?: Id
  store_id?: Id
  qrCodeId?: Id
  /** The topic chain (see `topicChain.ts`) from the page's own query. */
  ownChain?: object
  needLogin: () => void
  /** Opens the market's shops, or a notice if today is no market day. */
  openMarket?: () => void
}

/** A tapped link in the form that the rules in `links.ts` read. */
export interface Tap {
  type?: string
  value?: any
  productId?: Id
  pid?: Id
  seckillId?: Id
  info: Record<string, any>
  link: DecoLink
  /** The block that holds the link, or the tapped video or live entry. */
  item: Record<string, any>
}
