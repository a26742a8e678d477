/*
 * Builds the members that a new world starts with. `newMember` gives the blank record of a
 * registration, `seededMember` lays passwords, money and an age over it, and `makeMembers` lists
 * the accounts. Later spreads win, so the `more` argument can override any default.
 */
import { DAY, timeText } from '../../core'
import type { Member } from './records'

/** Id of the demonstration member. */
export const OWNER = 1001
/**
 * Login password that `seededMember` gives its members unless `more` replaces it. A newly
 * registered member has an empty one.
 */
export const PASSWORD = 'market2026'
export const PAY_PASSWORD = '246810'

/** Creates a member as a registration does. */
export const newMember = (memberId: number, memberMobile: string): Member => ({
  memberId,
  memberName: `xl${memberMobile}`,
  memberNickName: `乡亲${memberMobile.slice(-4)}`,
  memberAvatar: '/img/avatar/farmer-mint.svg',
  memberMobile,
  memberEmail: '',
  gender: 0,
  memberBirthday: '',
  profile: {},
  password: '',
  payPwd: '',
  balance: 0,
  integral: 0,
  freePayAmount: 0,
  tokens: [],
  locked: false,
  openid: '',
  isVirtually: 0,
  storeId: 0,
  vendorId: 0,
  spreaderMemberId: 0,
  followGoodsIds: [],
  followedAs: {},
  followStoreIds: [],
  lookLogs: [],
  createTime: timeText(),
})

/** Creates a member with both passwords and some money. Each area uses its own ids and mobile numbers. */
export const seededMember = (
  memberId: number,
  mobile: string,
  memberNickName: string,
  avatar: string,
  more: Partial<Member> = {},
): Member => ({
  ...newMember(memberId, mobile),
  memberNickName,
  memberAvatar: `/img/avatar/${avatar}.svg`,
  password: PASSWORD,
  payPwd: PAY_PASSWORD,
  balance: 200,
  integral: 500,
  createTime: timeText(Date.now() - (540 - (memberId % 10) * 40) * DAY),
  ...more,
})

/**
 * Builds new objects and arrays on every call, so changes in one world do not reach the next one.
 */
export function makeMembers(): Member[] {
  // The last digit of the id sets the age of an account: 1001 registered 540 - 40 = 500 days ago,
  // 1008 only 220 days ago. Members without their own figures get 200 yuan and 500 points. Member
  // 1006 clears these and the payment password, to stand for someone who has just arrived.
  return [
    seededMember(1001, '13800138000', '陈秋月', 'woman-peach', {
      balance: 5000,
      integral: 3680,
      gender: 2,
      memberBirthday: '1986-09-15',
      profile: { memberTrueName: '陈秋月', unitName: '西坑村经济合作社', unitPosition: '理事' },
      memberEmail: 'qiuyue@example.com',
      storeId: 113,
      vendorId: 5113,
      followGoodsIds: [1001, 1027, 1056, 1081],
      followStoreIds: [102, 105, 107],
    }),
    seededMember(1002, '13800138001', '老王种菜', 'old-man-mint'),
    seededMember(1003, '13800138002', '小红在路上', 'girl-rose'),
    seededMember(1004, '13800138003', '阿福', 'man-sky', { memberEmail: 'afu@example.com' }),
    seededMember(1005, '13800138004', '梅婆婆', 'old-woman-sand'),
    seededMember(1006, '13800138005', '刚来的新客', 'boy-cream', { payPwd: '', balance: 0, integral: 0 }),
    // Two members for testing refusals: one is locked, one is bound to another WeChat identity.
    seededMember(1007, '13800138009', '被锁定的账号', 'man-sand', { locked: true }),
    seededMember(1008, '13800138008', '已绑定微信', 'woman-sky', { openid: 'demo-openid-other' }),
  ]
}
