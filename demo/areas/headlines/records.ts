export interface Headline {
  id: number
  /** Shop that published the headline. It is shown for the natural village (自然村) of this shop. */
  storeId?: number
  /** Area of a platform headline. Headlines without area and shop were published with a decorated page. */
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
  /** Id of the headline that was submitted in place of this refused one. */
  childId?: number
  /** The link opens only after a check by the backend, which requires a login. */
  login_check?: boolean
  lunbo_check_id?: number
  createTime: string
}

declare module '../../world' {
  interface World {
    headlines: Headline[]
  }
}
