import { shallowReactive } from 'vue'
import { colorArray } from '@/utils/content'

interface Line {
  authorName: string
  msg: string
  color: string
}

export interface Notice {
  type: 'new' | 'follow'
  msg: string
  stopTimer: () => void
}

export interface EndRecord {
  forbidReason: string
  playbackTime: string
  popularityNum: number
  viewingNum: number
}

/** What the live server has sent during this visit. A counter is undefined until its first event. */
export interface Room {
  lines: Line[]
  notices: Notice[]
  clickNum?: number
  likeNum?: number
  end?: EndRecord
}

/** Runs a function later. Returns a function that cancels this. */
type Timeout = (run: () => void, ms: number) => () => void

const NOTICE_MS = 2000

export const newRoom = () => shallowReactive<Room>({ lines: shallowReactive([]), notices: [] })

/** Returns the fields of a payload. Other values, and records with a `type`, count as empty. */
const fieldsOf = (payload: unknown) =>
  payload && typeof payload === 'object' && !('type' in payload) ? (payload as Record<string, unknown>) : {}

const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '')
const countOf = (value: unknown) => (/^\d+$/.test(textOf(value)) ? Number(value) : undefined)

function addLine(room: Room, payload: unknown) {
  const outer = fieldsOf(payload)
  const { authorName, msg } = typeof outer.msg === 'string' ? outer : fieldsOf(outer.msg)
  if (!textOf(msg)) return
  const color = colorArray[Math.floor(Math.random() * colorArray.length)]
  room.lines.push({ authorName: textOf(authorName), msg: textOf(msg), color })
}

function addNotice(room: Room, type: Notice['type'], payload: unknown, timeout: Timeout) {
  const listed = () => room.notices.find((notice) => notice.type === type)
  const [msg, former] = [textOf(fieldsOf(payload).msg), listed()]
  if (!msg || (former && type === 'follow')) return
  // The timer of the previous notice also ends this one, so that frequent arrivals cannot occupy the strip forever.
  const stopTimer = timeout(() => {
    const ended = listed()
    ended?.stopTimer()
    room.notices = room.notices.filter((one) => one !== ended)
  }, NOTICE_MS)
  const notice = { type, msg, stopTimer }
  room.notices = former ? room.notices.map((one) => (one === former ? notice : one)) : [...room.notices, notice]
}

function endRoom(room: Room, payload: unknown) {
  const { msg } = fieldsOf(payload)
  if (!msg || typeof msg !== 'object') return
  const { forbidReason, playbackTime, popularityNum, viewingNum } = msg as Record<string, unknown>
  room.end = {
    forbidReason: textOf(forbidReason),
    playbackTime: textOf(playbackTime),
    popularityNum: countOf(popularityNum) ?? 0,
    viewingNum: countOf(viewingNum) ?? 0,
  }
}

/** Returns the handlers for the events of the live server. */
export const roomEvents = (room: Room, timeout: Timeout) =>
  ({
    get_msg: (payload) => addLine(room, payload),
    get_new_user: (payload) => addNotice(room, 'new', payload, timeout),
    get_follow_msg: (payload) => addNotice(room, 'follow', payload, timeout),
    get_click_num: (payload) => void (room.clickNum = countOf(fieldsOf(payload).click_num) ?? room.clickNum),
    get_like_num: (payload) => void (room.likeNum = countOf(fieldsOf(payload).like_num) ?? room.likeNum),
    stop_live: (payload) => endRoom(room, payload),
  }) satisfies Record<string, (payload: unknown) => void>
