/** A short video, or a post of pictures and a text. */
export interface Work {
  videoId: number
  /** 1 short video, 2 post. */
  videoType: 1 | 2
  /** A member's id. */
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
  commentNum: number
  goodsIds: number[]
  createTime: string
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    works: Work[]
    workLabels: { labelId: number; labelName: string }[]
    workThemes: { themeId: number; themeName: string; image: string }[]
  }
}
