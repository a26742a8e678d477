/*
 * Builds the first records of a shop's profile pages: category applications, renewals and table
 * codes. Applications and renewals are derived from goods, categories and shops, so `world` must
 * hold these before the builders run. Applications and codes are dated back from the present,
 * while renewals follow from the day the shop was opened.
 */
import { DAY, timeText } from '../../../core'
import type { World } from '../../../world'
import { storeOf } from '../../goods/find'
import { branchesOf, documentsFor } from '../settlement/lists'
import { seededProfile } from '../settlement/profile'
import type { CateApplication } from '../settlement/records'
import type { Renewal, ShopCode } from './records'
import { signedUntil, yearsAfter } from './renewals'

export const [PERSONAL, COMPANY, WITH_CODES] = [113, 102, 112]

export const REASONS = [
  { reasonContent: '证件照片不清晰', noPassRemark: '四角没有拍全。\n请平放后重新拍摄。' },
  { reasonContent: '联系地址不完整', noPassRemark: '请写到门牌号。' },
]

/** Seeds two waiting applications, and older ones: refused, or approved for categories that the shop sells. */
export function makeCateApplications(world: World): CateApplication[] {
  // The set keeps a category once, however many goods share it.
  const sold = [
    ...new Set(world.goods.filter(({ storeId }) => storeId === PERSONAL).map(({ categoryId }) => categoryId)),
  ]
  const others = world.categories.filter(({ grade, categoryId }) => grade === 3 && !sold.includes(categoryId))
  return Array.from({ length: 12 }, (_, at) => {
    // Rows 0 and 1 wait; after them even rows are approved (2) and odd ones refused (3).
    const state = at < 2 ? 1 : at % 2 ? 3 : 2
    // The modulus is one less than the length, so a second category follows `from`. With 20
    // others, row 3 gives 21 % 19 = 2 and takes entries 2 and 3. It needs at least two others.
    const from = (at * 3 + 12) % (others.length - 1)
    // Approved rows are even, so `at / 2` is a whole index: row 4 takes entry 2, wrapped around if
    // fewer are sold.
    const wanted =
      state === 2 ? [sold[(at / 2) % sold.length]] : others.slice(from, from + 2).map(({ categoryId }) => categoryId)
    // Rows run from new to old: row 0 was sent 1 day ago, row 2 was sent 35 days ago.
    const sentAt = Date.now() - (1 + at * 17) * DAY
    return {
      bindMark: String(7001 + at),
      storeId: PERSONAL,
      state,
      goodsCateIds: branchesOf(world, wanted)
        .map((branch) => branch.map(({ categoryId }) => categoryId).join('-'))
        .join(','),
      bindInfoList: documentsFor(world, wanted, '2024-06-01', '2029-05-31'),
      createTime: timeText(sentAt),
      auditTime: state === 1 ? '' : timeText(sentAt + 0.8 * DAY),
      refuseReason: { 1: '', 2: '资质齐全', 3: '许可证的经营范围不含所申请的类目' }[state],
    }
  })
}

/** Seeds three unpaid renewals, and a paid one that begins when the shop's first term ends. */
export function makeRenewals(world: World): Renewal[] {
  // Pairs of grade and years. With the paid row last, the unpaid ones get the ids 8001 to 8003 and
  // the paid one 8004.
  const pending = [
    [1, 2],
    [2, 1],
    [3, 1],
  ].map(([gradeId, duration]) => ({ gradeId, duration }))
  const shop = storeOf(world, PERSONAL)!
  const from = signedUntil(shop, seededProfile(world, shop))
  const paid = { gradeId: 1, duration: 1, paid: { from, to: yearsAfter(from, 1) } }
  return [...pending, paid].map((row, at) => ({ ...row, renewId: 8001 + at, storeId: PERSONAL }))
}

/**
 * Codes are made from old to new so that ids grow with time, from 39.6 days ago for id 1 to 3.3
 * days ago for id 12. Reversing then puts the newest first.
 */
export const makeShopCodes = (): ShopCode[] =>
  [...Array.from({ length: 10 }, (_, at) => `${at + 1}号桌`), '临溪包间', '门口柜台']
    .map((codeName, at) => ({
      qrCodeId: at + 1,
      storeId: WITH_CODES,
      codeName,
      createTime: timeText(Date.now() - (12 - at) * 3.3 * DAY),
    }))
    .reverse()
