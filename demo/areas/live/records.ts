import type { streamed } from '../../clips'

export const LIVE = { announced: 1, onAir: 2, recording: 3, replay: 4, deleted: 5 }
export const BANNED = 2

export interface Live {
  liveId: number
  authorId: number
  labelId: number
  liveName: string
  liveCover: string
  liveNotice: string
  /** A value of `LIVE`. */
  liveState: number
  /** 1 allowed, or `BANNED` with a `forbidReason`. */
  playState: number
  forbidReason: string
  playbackTime: string
  viewingNum: number
  popularityNum: number
  goodsIds: number[]
  createTime: string
  /** Clip that a seeded broadcast repeats until its anchor (主播) sends a real stream. */
  film?: keyof typeof streamed
  /** Recording of a seeded broadcast. Others replay their stream. */
  replayUrl?: string
}

export interface Segment {
  /** Position in the whole stream. */
  number: number
  /** Number of the recorder's restarts before this segment. */
  take: number
  seconds: number
  init: Buffer
  bytes: Buffer
}

/** Upload state of the anchor's current recording. */
interface Take {
  name: string
  nextPart: number
  /** Bytes of a segment that is not complete yet. */
  rest: Buffer
  init?: Buffer
}

export interface Stream {
  secret: string
  startedAt: number
  segments: Segment[]
  take?: Take
  timer?: NodeJS.Timeout
}

declare module '../../world' {
  interface World {
    /** Newest first. */
    lives: Live[]
    liveLabels: { labelId: number; labelName: string }[]
    /** By broadcast id. A stream exists as soon as its push address was given out. */
    liveStreams: Record<number, Stream>
  }
}
