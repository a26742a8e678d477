/*
 * Takes in the video chunks of an anchor and serves them to viewers as HLS playlists with MP4
 * segments. `serveStream` finds the broadcast, then either lets `statusOfPush` add the chunk to
 * `world.liveStreams` or asks `fileOf` for the wanted bytes. A broadcast without pushed segments
 * gets them from a repeating clip, so both kinds share the same playlists and file names.
 */
import { readFileSync } from 'node:fs'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { buffer } from 'node:stream/consumers'
import { streamed } from '../../clips'
import type { Call } from '../../core'
import { sendRanged } from '../../ranges'
import type { World } from '../../world'
import { timeOf } from '../../core'
import { cut } from './boxes'
import { awaitChunk } from './lives'
import { BANNED, LIVE, type Live, type Segment, type Stream } from './records'

const KEPT_SECONDS = 600
const LISTED = 6

const secondsOf = (segments: { seconds: number }[]) => segments.reduce((sum, { seconds }) => sum + seconds, 0)

/** Adds a chunk to the stream. Returns false if an earlier chunk is missing. Repeated chunks are ignored. */
export function takeChunk(stream: Stream, name: string, part: number, bytes: Buffer) {
  // A new name starts a new take, which has to begin with part 0. The leftover bytes of the
  // previous take are dropped, but its finished segments stay in the list.
  if (stream.take?.name !== name) {
    if (part !== 0) return false
    stream.take = { name, nextPart: 0, rest: Buffer.alloc(0) }
  }
  const { take, segments } = stream
  // If part 5 is due, part 3 is a repeat and returns true without a change, while part 7 returns
  // false because parts 5 and 6 are missing.
  if (part !== take.nextPart) return part < take.nextPart
  // A segment can be spread over several chunks, so the bytes left from the last call go in front
  // of the new ones. All that `cut` returns besides the segments is kept in `take` for the next
  // call.
  const { segments: fresh, ...left } = cut(Buffer.concat([take.rest, bytes]), take.init)
  Object.assign(take, left, { nextPart: part + 1 })
  for (const segment of fresh) {
    // Numbers run on across takes, because they are also the file names. The take number rises
    // when `init` is a different object from that of the previous segment; the contents are not
    // compared.
    const last = segments.at(-1)
    const place = last
      ? { number: last.number + 1, take: last.take + Number(last.init !== segment.init) }
      : { number: 0, take: 0 }
    segments.push({ ...segment, ...place })
  }
  // Drops the oldest segments until 600 seconds or less remain. The others keep their numbers, so
  // playlists already sent still point to the right files.
  while (secondsOf(segments) > KEPT_SECONDS) segments.shift()
  return true
}

export function playlist(segments: Segment[], isWhole: boolean) {
  // For segments of the takes 4, 4 and 5, `init-4.mp4` is named before the first, and a
  // discontinuity with `init-5.mp4` before the third. The first segment never gets a discontinuity
  // line.
  const lines = segments.flatMap(({ number, take, seconds }, at) => [
    ...(at && take !== segments[at - 1].take ? ['#EXT-X-DISCONTINUITY'] : []),
    ...(take !== segments[at - 1]?.take ? [`#EXT-X-MAP:URI="init-${take}.mp4"`] : []),
    `#EXTINF:${seconds.toFixed(3)},`,
    `${number}.m4s`,
  ])
  // The header reads `segments[0]`, so the list must not be empty; `fileOf` checks that before
  // calling. Both sequence numbers let a player follow a list whose oldest entries have
  // disappeared.
  return [
    '#EXTM3U',
    '#EXT-X-VERSION:7',
    `#EXT-X-TARGETDURATION:${Math.max(2, ...segments.map(({ seconds }) => Math.round(seconds)))}`,
    `#EXT-X-MEDIA-SEQUENCE:${segments[0].number}`,
    `#EXT-X-DISCONTINUITY-SEQUENCE:${segments[0].take}`,
    ...lines,
    ...(isWhole ? ['#EXT-X-ENDLIST'] : []),
    '',
  ].join('\n')
}

const clipFile = (name: string) => readFileSync(`demo/clips/${name}`)

/**
 * Returns 30 segments of a seeded broadcast, whose clip repeats. The live playlist lists only the last ones, but slow
 * players can still load the others. The replay lists all of them.
 */
function rolled({ film, createTime }: Live): Segment[] {
  if (!film) return []
  const round = cut(clipFile(film)).segments
  const passed = (Date.now() - timeOf(createTime)) / 1000
  // With a clip of 5 segments lasting 10 seconds, a broadcast that began 60 seconds ago gives 60 /
  // 10 * 5 = 30. The segments are then 30 to 59, and number 30 is again the first of the clip, in
  // take 6.
  const newest = Math.floor((passed / secondsOf(round)) * round.length)
  return Array.from({ length: 30 }, (_, at) => {
    const number = newest + at
    return { ...round[number % round.length], number, take: Math.floor(number / round.length) }
  })
}

function fileOf(world: World, live: Live, name: string): [type: string, bytes: Buffer | undefined] {
  const pushed = world.liveStreams[live.liveId]?.segments
  const segments = pushed?.length ? pushed : rolled(live)
  const list = (listed: Segment[], isWhole: boolean) =>
    listed.length ? Buffer.from(playlist(listed, isWhole)) : undefined
  const LIST = 'application/vnd.apple.mpegurl'
  if (name === 'live.m3u8') return [LIST, list(live.liveState === LIVE.onAir ? segments.slice(-LISTED) : [], false)]
  if (name === 'replay.m3u8') return [LIST, list(live.liveState === LIVE.replay ? segments : [], true)]
  // The name must be listed in `streamed` before a file is read; any other name gives undefined
  // and ends as 404.
  if (name.endsWith('.flv')) return ['video/x-flv', name in streamed ? clipFile(name) : undefined]
  const init = segments.find(({ take }) => name === `init-${take}.mp4`)?.init
  return ['video/mp4', init ?? segments.find(({ number }) => name === `${number}.m4s`)?.bytes]
}

async function statusOfPush({ world, data }: Call, live: Live, request: IncomingMessage) {
  const bytes = await buffer(request)
  const stream = world.liveStreams[live.liveId]
  if (!stream || data.secret !== stream.secret) return 403
  // The last chunks arrive after the broadcast was stopped.
  if (live.liveState !== LIVE.onAir && live.liveState !== LIVE.recording) return 410
  if (!takeChunk(stream, data.take, Number(data.part), bytes)) return 409
  if (live.liveState === LIVE.onAir) awaitChunk(world, live)
  return 204
}

/** Serves `streams/<liveId>/<file>`. The anchor posts chunks to the file "push", viewers load the others. */
export async function serveStream(call: Call, request: IncomingMessage, response: ServerResponse) {
  // If the address does not match, `id` is undefined and becomes NaN, which equals no `liveId`, so
  // the request ends with 404.
  const [, id, name] = /streams\/(\d+)\/([\w.-]+)/.exec(request.url ?? '') ?? []
  const live = call.world.lives.find(({ liveId }) => liveId === Number(id))
  // The live playlist changes under a fixed name, so a stored copy would stop the player from
  // seeing new segments.
  const fresh = { 'cache-control': 'no-store' }
  const end = (status: number) => void response.writeHead(status, fresh).end()
  if (!live || live.playState === BANNED || live.liveState === LIVE.deleted) return end(404)
  if (name === 'push') return end(await statusOfPush(call, live, request))
  const [type, bytes] = fileOf(call.world, live, name)
  if (bytes) sendRanged(response, { ...fresh, 'content-type': type }, bytes)
  else end(404)
}
