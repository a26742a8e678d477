export interface Live {
  liveId: number
  authorId: number
  liveName: string
  liveCover: string
  /** 1 announced, 2 live now, 3 being recorded, 4 replay, 5 deleted. */
  liveState: number
  /** 2 banned. */
  playState: number
  playbackTime: string
  viewingNum: number
  popularityNum: number
  goodsIds: number[]
  createTime: string
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    lives: Live[]
  }
}
