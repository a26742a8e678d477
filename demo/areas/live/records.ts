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
  /** One of `LIVE`. */
  liveState: number
  /** `BANNED`, with a `forbidReason`; else 1. */
  playState: number
  forbidReason: string
  playbackTime: string
  viewingNum: number
  popularityNum: number
  goodsIds: number[]
  createTime: string
  /** What a seeded live shows over and over, until somebody pushes to it. */
  film?: keyof typeof streamed
  /** Of a seeded live; a pushed one replays its stream. */
  replayUrl?: string
}

export interface Segment {
  /** Counts on through the whole stream. */
  number: number
  /** Counts the starts of the pusher. */
  take: number
  seconds: number
  init: Buffer
  bytes: Buffer
}

/** One run of a recorder, as far as it has arrived. */
interface Take {
  name: string
  nextPart: number
  /** Bytes that make no whole segment yet. */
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
    /** By live, from the moment that its push address was given out. */
    liveStreams: Record<number, Stream>
  }
}
