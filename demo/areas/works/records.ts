/** A short video, or a post of pictures and a text. */
export interface Work {
  videoId: number
  /** 1 short video, 2 post. */
  videoType: 1 | 2
  authorId: number
  labelId: number
  /** 0 for a work without a theme. */
  themeId: number
  videoName: string
  introduction: string
  /** Only for short videos. */
  videoPath: string
  /** The first picture is the cover; `width` and `height` are its size. */
  images: string[]
  width: number
  height: number
  /** Only for posts. */
  videoContent: string
  /** 1 under review, 2 approved, 3 refused, 4 taken down. `remark` gives the reason for 3 and 4. */
  state: 1 | 2 | 3 | 4
  remark: string
  clickNum: number
  likeNum: number
  /** 1 waits for the shop, 2 refused by the shop, 3 waits for the platform, 4 approved, 5 refused by the platform. */
  auditState: number
  /** Why the shop has taken the work down (`state` 4). The shop sees this text, the author sees `remark`. */
  shelvesRemark: string
  /** Sizes of a post's pictures, as JSON. */
  imageInfo: string
  /** 0 for a work without a shop. */
  storeId: number
  goodsIds: number[]
  /** Number of clicks by goods id. */
  goodsClicks: Record<number, number>
  createTime: string
}

/** A member in the works zone, created on first use. Name and avatar are those of the member. */
export interface Author {
  authorId: number
  memberId: number
  introduction: string
  backgroundImage: string
  /** Right to publish: 0 none, 1 applied for, 2 given, 3 refused, 4 withdrawn. */
  permissionState: number
  remark: string
  forbidReason: string
  msgNum: number
  /** Followed authors and liked works, newest first. */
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
  /** When each token expires, in milliseconds. */
  tokens: Record<string, number>
  /** Keys of unfinished uploads, by upload id. */
  uploads: Record<string, string>
  /** How many more times a part (by its number) or "credentials" will fail. */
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
