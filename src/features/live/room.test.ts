import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { LiveDetail } from '@/api/video/front/live'
import { newRoom, roomEvents } from './room'
import { noticeOf, openedLiveId, overlayOf, refusalNotice, sourceOf } from './rules'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function listen() {
  const room = newRoom()
  const hear = roomEvents(room, (run, ms) => {
    const timer = setTimeout(run, ms)
    return () => clearTimeout(timer)
  })
  return { room, hear, notices: () => room.notices.map(({ msg }) => msg) }
}

test('a chat line is either a plain text or a record with its author', () => {
  const { room, hear } = listen()
  hear.get_msg({ msg: '欢迎' })
  hear.get_msg({ msg: { authorName: '阿福', msg: '你好' } })
  expect(room.lines).toMatchObject([
    { authorName: '', msg: '欢迎' },
    { authorName: '阿福', msg: '你好' },
  ])
})

test.each([
  null,
  undefined,
  'text',
  7,
  [[]],
  {},
  { msg: null },
  { msg: 'a', type: 'wec' },
  { like_num: 'x', click_num: null },
])('events with the invalid payload %j change nothing', (payload) => {
  const { room, hear } = listen()
  for (const event of Object.values(hear)) event(payload)
  expect(room).toEqual({ lines: [], notices: [] })
})

test('a new viewer’s notice replaces the previous one, but not its timer; a second follow notice is ignored', () => {
  const { hear, notices } = listen()
  hear.get_new_user({ msg: '甲来了' })
  vi.advanceTimersByTime(500)
  hear.get_follow_msg({ msg: '丙关注' })
  hear.get_follow_msg({ msg: '丁关注' })
  hear.get_new_user({ msg: '乙来了' })
  expect(notices()).toEqual(['乙来了', '丙关注'])
  vi.advanceTimersByTime(1500)
  expect(notices()).toEqual(['丙关注'])
  hear.get_new_user({ msg: '戊来了' })
  vi.advanceTimersByTime(600)
  expect(notices()).toEqual(['戊来了'])
})

test.each([
  [{ live_id: '7' }, 7],
  [{ scene: '%2537', live_id: '9' }, 7],
  [{}, 0],
  [{ scene: '%E0%A4%A' }, undefined],
])('the query %j opens the live stream with the ID %s', (query, id) => expect(openedLiveId(query)).toBe(id))

const ban = { playState: 2, forbidReason: '违规', msg: { msg: '已禁播', remark: '违规' } }

test.each([
  [{ liveState: 5, ...ban }, ['该直播已被删除'], '该直播已被删除'],
  [{ liveState: 3, ...ban }, ['该直播已被禁止', '违规'], '违规'],
  [{ liveState: 3 }, ['直播已结束', '正在录制中，录制完成才可以观看'], '正在录制中，录制完成才可以观看哦！'],
  [{ liveState: 2 }, ['停播', '直播时长：', '人气0 观看0'], undefined],
])('after the end of the live stream %j, the viewer reads %j and the anchor "%s"', (record, texts, notice) => {
  const { room, hear } = listen()
  hear.stop_live({ msg: { forbidReason: '停播' } })
  const { title, lines } = overlayOf(record as LiveDetail, false, room.end)!
  expect([title, ...lines]).toEqual(texts)
  expect(noticeOf(record as LiveDetail)?.content).toBe(notice)
})

test('a refusal shows the anchor either a text or the reason of a ban', () => {
  expect(refusalNotice('直播不存在')).toEqual({ title: '提示', content: '直播不存在' })
  expect(refusalNotice(ban.msg)).toEqual({ title: '已禁播', content: '违规' })
})

test('only a replay has a start position, and it plays the first of its addresses', () => {
  const source = (liveState: number) => sourceOf({ liveState, pullUrl: 'p', replayUrl: 'a,b' } as LiveDetail)
  expect([1, 2, 4].map(source)).toEqual([{ address: '' }, { address: 'p' }, { address: 'a', from: 1 }])
})
