/** A short video, or a post of pictures and a text. */
export interface Work {
  videoId: number
  /** 1 short video, 2 post. */
  videoType: 1 | 2
  authorId: number
  labelId: number
  /** 0 outside the themes. */
  themeId: number
  videoName: string
  introduction: string
  /** Of a short video. */
  videoPath: string
  /** The first is the cover, of `width` by `height`. */
  images: string[]
  width: number
  height: number
  /** Of a post. */
  videoContent: string
  /** 1 under review, 2 approved, 3 refused, 4 taken down; the last two with a `remark`. */
  state: 1 | 2 | 3 | 4
  remark: string
  clickNum: number
  likeNum: number
  /** 1 waits for the shop, 2 refused by it, 3 waits for the platform, 4 passed, 5 refused by it. */
  auditState: number
  shelvesRemark: string
  /** The sizes of a post's pictures, as JSON. */
  imageInfo: string
  /** 0 without a shop. */
  storeId: number
  goodsIds: number[]
  /** By goods. */
  goodsClicks: Record<number, number>
  createTime: string
}

/** A member in the works zone; made when first needed. Name and avatar are the member's. */
export interface Author {
  authorId: number
  memberId: number
  introduction: string
  backgroundImage: string
  /** 0 none, 1 applied, 2 given, 3 refused, 4 withdrawn. */
  permissionState: number
  remark: string
  forbidReason: string
  msgNum: number
  /** Authors and works, the newest first. */
  followIds: number[]
  likeIds: number[]
}

export interface Remark {
  id: number
  authorId: number
  content: string
  createTime: string
  likedBy: number[]
}

export interface WorkComment extends Remark {
  videoId: number
  replies: (Remark & { toAuthorId: number })[]
}

interface ObjectStore {
  /** When each token ends. */
  tokens: Record<string, number>
  /** The keys of the open uploads, by id. */
  uploads: Record<string, string>
  /** How often a part's number, or "credentials", is still to fail. */
  failures: Record<string, number>
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    works: Work[]
    authors: Author[]
    /** Newest first. */
    workComments: WorkComment[]
    objectStore: ObjectStore
    workLabels: { labelId: number; labelName: string }[]
    workThemes: { themeId: number; themeName: string; image: string }[]
  }
}
