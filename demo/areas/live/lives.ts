/*
 * Moves a broadcast through its states and prepares it for lists. `goOnAir` starts it and gives
 * out the push secret, `endLive` turns it into a recording, and `finishRecording` into a replay.
 * One timer per stream drives this: it ends a broadcast after 30 seconds without a new chunk, and
 * finishes the recording 10 seconds later.
 */
import { randomUUID } from 'node:crypto'
import { refuse, sameId, timeOf, type Call } from '../../core'
import type { World } from '../../world'
import { authorNames, ownAuthor } from '../works/authors'
import { boundGoods } from '../works/works'
import { BANNED, LIVE, type Live } from './records'
import { tellRoom } from './room'

/**
 * Indexed by the values of `LIVE`, which begin at 1, so the first entry is empty.
 */
const STATE_NAMES = ['', '预告', '直播中', '录制中', '回放', '已删除']
const SILENCE_MS = 30_000
const RECORDING_MS = 10_000

export const liveOf = ({ lives }: World, id: unknown) =>
  lives.find(({ liveId }) => sameId(liveId, id)) ?? refuse(255, '直播不存在')

export function ownLive(call: Call) {
  const { authorId } = ownAuthor(call)
  const live = liveOf(call.world, call.data.liveId)
  return live.authorId === authorId ? live : refuse(255, '只能操作自己的直播')
}

/** Returns a broadcast (直播) for lists. */
export const liveCard = (world: World, { goodsIds, ...live }: Live) => ({
  ...live,
  ...authorNames(world, live.authorId),
  liveStateValue: STATE_NAMES[live.liveState],
  goodsNum: goodsIds.length,
})

export const cardWithGoods = (world: World, live: Live) => ({
  ...liveCard(world, live),
  goodsList: boundGoods(world, { goodsIds: live.goodsIds.slice(0, 2) }),
})

/** Returns the broadcasts that can be watched: first the running ones, then the replays. */
export const listedLives = (world: World) =>
  [LIVE.onAir, LIVE.replay]
    .flatMap((state) => world.lives.filter(({ liveState, playState }) => liveState === state && playState !== BANNED))
    .map((live) => cardWithGoods(world, live))

/** Schedules the next step of a broadcast. Cancels the step that was scheduled before. */
function after(world: World, { liveId }: Live, ms: number, run: () => void) {
  // Without a stream the timer runs but is not kept, so a later step cannot cancel it. `unref`
  // lets the process exit while a timer is pending.
  const stream = world.liveStreams[liveId]
  clearTimeout(stream?.timer)
  const timer = setTimeout(run, ms).unref()
  if (stream) stream.timer = timer
}

/**
 * Restarts the silence period from zero.
 */
export const awaitChunk = (world: World, live: Live) => after(world, live, SILENCE_MS, () => endLive(world, live))

/** Starts or continues a broadcast. Returns the secret of its push address. */
export function goOnAir(world: World, live: Live) {
  if (live.liveState === LIVE.deleted) refuse(255, '该直播已被删除')
  if (live.playState === BANNED) refuse(255, '该直播已被禁止')
  // Relies on the numeric order of `LIVE`: recording and replay are greater than `onAir`.
  if (live.liveState > LIVE.onAir) refuse(255, '该直播已结束')
  live.liveState = LIVE.onAir
  // An existing stream is kept, so continuing a broadcast returns the same secret and does not
  // reset its start time.
  const { secret } = (world.liveStreams[live.liveId] ??= { secret: randomUUID(), startedAt: Date.now(), segments: [] })
  awaitChunk(world, live)
  return secret
}

/**
 * The check matters because the timer may fire after the broadcast was deleted or already finished
 * by hand.
 */
export function finishRecording(live: Live) {
  if (live.liveState === LIVE.recording) live.liveState = LIVE.replay
}

export function endLive(world: World, live: Live, forbidReason?: string) {
  // Repeated calls do nothing, so viewers are told once.
  if (live.liveState !== LIVE.onAir) return
  // A seeded broadcast may run without a stream; its creation time then serves as the start.
  const startedAt = world.liveStreams[live.liveId]?.startedAt ?? timeOf(live.createTime)
  live.liveState = LIVE.recording
  // Cuts hours, minutes and seconds out of the ISO text: 30000 ms give 00:00:30. From 24 hours on,
  // the hours begin again at 00.
  live.playbackTime = new Date(Date.now() - startedAt).toISOString().slice(11, 19)
  const { playbackTime, popularityNum, viewingNum } = live
  tellRoom(world, live.liveId, 'stop_live', { msg: { forbidReason, playbackTime, popularityNum, viewingNum } })
  after(world, live, RECORDING_MS, () => finishRecording(live))
}
