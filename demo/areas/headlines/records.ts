export interface Headline {
  id: number
  /** A shop's own; it stands in that shop's natural village. */
  storeId?: number
  /** The platform's, for an area. One with neither was published with a decoration. */
  regionCode?: string
  tagId: number
  title: string
  content: string
  imgPath: string
  /** 1 a text, 2 a link. */
  clickType: number
  urlType: string
  /** JSON of the link. */
  urlInfo: string
  sort: number
  lookNum: number
  /** 1: shown. */
  state: number
  /** 1 pending, 2 refused, 3 passed. */
  auditState: number
  auditTime?: string
  failReason?: string
  /** What was sent in for this refused one. */
  childId?: number
  /** Its link opens only after the backend's check, which wants a member. */
  login_check?: boolean
  lunbo_check_id?: number
  createTime: string
}

declare module '../../world' {
  interface World {
    headlines: Headline[]
  }
}
