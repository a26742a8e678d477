/*
 * Checks which entries `wallets` and `services` return, in which order and with which amounts, for
 * a guest, a member and the two host apps. Each case overrides a few fields of `guest`.
 */
import { expect, test } from 'vitest'
import { services, wallets, type Centre } from './entries'

/**
 * The switches, the role and the 3 point orders are set even here, so only `hasLogin` hides them
 * from the guest.
 */
const guest: Centre = {
  member: {},
  hasLogin: false,
  isCcb: false,
  jBrenlow: false,
  platformCoinAmount: 0,
  pointOrderNums: 3,
  adminSpreaderShow: '0',
  setting: { video_switch: '1', live_switch: '1' },
  authorInfo: { roleType: 2 },
}
const member = { memberBalance: '0.00', visitCouponAmount: 6, memberIntegral: 0, couponNum: 5 }
/**
 * Joins each label, without "我的", to its value: "我的墟券" with 5 becomes "墟券5".
 */
const shown = (centre: Centre) =>
  [...wallets(centre), ...services(centre)].map(({ text, value }) => text.replace('我的', '') + (value ?? ''))

test('a guest sees the general entries, and no amounts except for the coins', () => {
  expect(shown(guest)).toEqual([
    '钱包',
    '墟币¥0.00',
    '探店红包',
    '礼品',
    '积分',
    '墟券',
    '单位',
    '积分订单',
    '基地',
    '红娘工作台',
    '地址',
    '举报投诉',
    '官方客服',
  ])
})

test('a member also sees videos, live streams and amounts, but no zeros', () => {
  const all = shown({ ...guest, member, hasLogin: true, platformCoinAmount: 128.5, adminSpreaderShow: '1' })
  expect(all.slice(0, 7)).toEqual(['钱包', '墟币¥128.50', '探店红包¥6.00', '礼品', '推手', '积分', '墟券5'])
  // Index 7, "单位", is skipped because it has no condition or amount.
  expect(all.slice(8, 12)).toEqual(['积分订单3', '短视频', '直播', '绑定网店'])
})

test('"我的钱包" is hidden inside the bank’s app, and "我的基地" inside the campus app', () => {
  expect(shown({ ...guest, isCcb: true })).not.toContain('钱包')
  expect(shown({ ...guest, jBrenlow: true })).not.toContain('基地')
})
