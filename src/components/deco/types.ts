import type { GoodsInfo } from '@/api/goods/front/goods'
import type { Id } from '@/utils/types'
import type { TopicPlace } from './topicChain'

/** What tapping an entry of the decoration opens. */
export interface DecoLink {
  url_type?: string
  /** The same, in records without `url_type`. */
  type?: string
  url?: any
  info?: Record<string, any> | null
  id?: Id
  title?: string
  name?: string
  /** Both set: the backend must allow the link first. */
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
  /** JSON of a link; without it the headline's own page opens. */
  urlInfo?: string
}

/** One block of a decorated page; which fields it has depends on its type. */
export interface DecoItem extends DecoEntry {
  type: string
  is_show?: number | boolean
  /** What it shows is on its way: the block keeps its place. */
  waiting?: boolean
  [field: string]: any
}

export type DecoGoods = GoodsInfo

/** Where a link is tapped: what the page tells about itself, and its answers to what the link needs. */
export interface LinkPlace extends TopicPlace {
  /** Set on a shop's home only. */
  vid?: Id
  store_id?: Id
  qrCodeId?: Id
  /** The topic chain as the page's own query holds it. */
  ownChain?: object
  needLogin: () => void
  /** Opens the market's shops, or tells that there is no market today. */
  openMarket?: () => void
}

/** The parts of a tapped link that the rules read. */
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
