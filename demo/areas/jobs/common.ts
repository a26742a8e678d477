/*
 * Holds what the job modules share: number makers, the dictionaries of job types and units,
 * notices and protection against repeated requests. Ids and serials draw on the world's one
 * counter, and notices and stored answers live in the world too, so separate worlds do not mix.
 */
import type { Dictionaries } from '@/api/workcore/records'
import { DAY, refuse, timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'

/** Makes an id of 18 digits on purpose: a JavaScript number cannot hold it exactly. */
export const longId = (world: World) => `73${String(world.newId()).padStart(16, '0')}`
/**
 * With prefix "ZG" and a new id of 57 this gives "ZG0000000057".
 */
export const serial = (world: World, prefix: string) => `${prefix}${String(world.newId()).padStart(10, '0')}`
export const wrongState = (text = '当前状态不支持该操作') => refuse(210105, text)

/**
 * Splits on spaces and colons, so neither may occur inside a code or name: "TEA:采茶" becomes code
 * TEA and name 采茶.
 */
const named = (pairs: string) =>
  pairs.split(' ').map((pair) => ({ code: pair.split(':')[0], name: pair.split(':')[1] }))
const units = (valueType: string | undefined, pairs: string) => named(pairs).map((unit) => ({ ...unit, valueType }))

export const DICTIONARIES = {
  categories: [
    { code: 'FARM', name: '农活', jobs: named('TEA:采茶 FRUIT:果园采摘 PLOUGH:翻地 PRUNE:茶园修剪 BAMBOO:挖笋') },
    { code: 'BUILD', name: '建筑装修', jobs: named('MASON:泥瓦工 WOOD:木工 PAINT:油漆工 WIRE:水电工') },
    { code: 'CARRY', name: '搬运包装', jobs: named('LOAD:装卸工 PACK:打包分拣 DRIVE:三轮车送货') },
    { code: 'HOME', name: '家政帮工', jobs: named('CLEAN:保洁 COOK:酒席帮厨 CARE:老人陪护') },
  ],
  units: [
    ...units('TIME', 'DAY:元/天 HOUR:元/时'),
    ...units('AREA', 'MU:元/亩 SQM:元/㎡'),
    ...units('VOLUME', 'CBM:元/方'),
    ...units('COUNT', 'PIECE:元/件'),
    ...units(undefined, 'TREE:元/棵'),
    ...units('WEIGHT', 'JIN:元/斤 TON:元/吨'),
    ...units('LENGTH', 'METRE:元/米'),
    ...units('PACKAGE', 'JOB:元/项'),
    ...units('按趟次', 'TRIP:元/趟'),
  ],
  serviceRate: 0.03,
  paymentFeeRate: 0.006,
  maxEmployeeJobs: 3,
  verifyWithdrawMinutes: 15,
} satisfies Dictionaries

export const JOB_TYPES = DICTIONARIES.categories.flatMap(({ jobs }) => jobs)

export function notify(
  world: World,
  memberId: number,
  event: string,
  [title, content]: string[],
  actionPath: string,
  at: number,
) {
  // Notices dated more than a day back start as read, so older history does not count as new.
  const notice = { id: world.newId(), memberId, title, content, actionPath, isRead: Number(at < Date.now() - DAY) }
  // The part before the first underscore is the type: "JOB_PUBLISHED" gives bizType "job" and
  // eventCode "WC_JOB_PUBLISHED".
  const bizType = event.split('_')[0].toLowerCase()
  addByTime(world.wcNotices, 'createTime', { ...notice, eventCode: `WC_${event}`, bizType, createTime: timeText(at) })
}

/** Runs a request once per request id. A repeat after a success gets the same response. */
export function once<Answer>(world: World, memberId: number, operation: string, requestId: string, run: () => Answer) {
  if (!requestId) refuse(255, '缺少请求编号')
  const key = `${memberId} ${operation} ${requestId}`
  // Tests for the key and not the value, so an empty answer also counts as done. If `run` throws,
  // nothing is stored and the same request id can be tried again.
  if (!(key in world.wcAnswers)) world.wcAnswers[key] = run()
  return world.wcAnswers[key] as Answer
}
