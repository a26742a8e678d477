/*
 * Builds the demo's matchmaking members, their accounts and their message history from the
 * `PEOPLE` table. The order matters: `makeAccounts` looks up the members in `world.members`, and
 * `tellHistory` looks up the accounts. Profiles with a state begin in audit because `judgeProfile`
 * accepts no other status. The verdicts then go through that function, so status, reason and
 * message match as they would in use.
 */
import { DAY, HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { seededMember } from '../account/seed'
import { accountOf, consent, ENTRUST, newAccount } from './accounts'
import { writeMessage, type Note } from './messages'
import { judgeProfile, withCheckDigit } from './profile'
import type { LyAccount } from './records'

const daysAgo = (days: number) => timeText(Date.now() - days * DAY)

interface Person {
  nickname: string
  avatar: string
  about: string
  /** Without a profile, the member has no matchmaking account. */
  profile?: [name: string, born: string, job: string, town: string]
  /** Profile status (see `LyAccount`). Without it, the profile is empty. */
  state?: number
  reason?: string
}

// prettier-ignore
const PEOPLE: Person[] = [
  { nickname: '茶山晓雯', avatar: 'woman-teacher-rose', profile: ['叶晓雯', '19950412', '小学教师', '古市镇'], state: 2, about: 'approved, with messages, weekly recommendations, and orders and packages in every state' },
  { nickname: '松阴溪阿杰', avatar: 'man-mechanic-mint', profile: ['吴俊杰', '19930820', '农机维修', '象溪镇'], about: 'an account with an empty profile' },
  { nickname: '小满', avatar: 'woman-doctor-sky', profile: ['周小满', '19980521', '卫生院护士', '玉岩镇'], state: 1, about: 'in audit' },
  { nickname: '养蜂的阿亮', avatar: 'man-sand', profile: ['潘亮', '19901103', '养蜂', '大东坝镇'], state: 3, reason: '头像不是本人正面照，请重新上传', about: 'rejected' },
  { nickname: '桂花', avatar: 'woman-cream', profile: ['蓝桂芳', '19920930', '民宿管家', '四都乡'], state: 4, reason: '职业信息与核实情况不符', about: 'rejected on review' },
  { nickname: '跑运输的小徐', avatar: 'man-sky', profile: ['徐志远', '19940207', '货车司机', '新兴镇'], state: 5, reason: '身份证反面照片模糊，请重新拍摄', about: 'returned for supplements' },
  { nickname: '山里人', avatar: 'farmer-sand', about: 'no account, and no data in the mall to copy' },
  { nickname: '古市阿成', avatar: 'man-factory-mint', profile: ['陈立成', '19930316', '茶厂技术员', '古市镇'], state: 2, about: 'matches 13752000001, and has no order yet' },
  { nickname: '红娘王姨', avatar: 'woman-peach', profile: ['王秀兰', '19680708', '村妇联主任', '古市镇'], state: 2, about: 'a qualified matchmaker' },
  { nickname: '热心李婶', avatar: 'woman-sand', profile: ['李桂香', '19661125', '退休教师', '象溪镇'], state: 2, about: 'a matchmaker who has used up all quotes' },
]

/**
 * Ids follow the position in the table: the first row becomes member 52001 and the tenth 52010.
 * Add new rows at the end, since inserting one shifts the ids after it and the names taken by
 * position below.
 */
const people = PEOPLE.map((person, at) => ({ ...person, memberId: 52001 + at, mobile: String(13752000001 + at) }))
/**
 * The gaps skip the third, fifth and sixth rows, which get no name here.
 */
export const [APPROVED, BEGINNER, , REJECTED, , , STRANGER, SUITOR, MATCHMAKER, WITHOUT_QUOTA] = people

export const accounts = people.map(({ mobile, about }) => ({ mobile, about: `Matchmaking: ${about}` }))

export const makeMembers = () =>
  people.map(({ memberId, mobile, nickname, avatar }) =>
    seededMember(memberId, mobile, nickname, avatar, { balance: 2000 }),
  )

const idPhoto = (text: string) => `/img/banner/memo-sky.svg?text=${encodeURIComponent(text)}`

/** Accounts with a `state` begin in audit. `tellHistory` then gives them this state. */
export const makeAccounts = (world: World) =>
  people.flatMap(({ memberId, nickname, avatar, profile, state }): LyAccount[] => {
    // An empty array makes `flatMap` leave this person out.
    if (!profile) return []
    const member = world.members.find((one) => one.memberId === memberId)!
    const [realNameMask, born, job, town] = profile
    // The avatar's file name decides the gender: "woman-cream" gives 2, "man-sand" gives 1. A new
    // row with a profile therefore needs a fitting avatar.
    const gender = avatar.startsWith('woman') ? 2 : 1
    const account = { ...newAccount(member, daysAgo(70)), nickname, regionName: `松阳县${town}`, profile: { gender } }
    if (!state) return [account]
    // The ID number is put together from 6 fixed digits, 8 for the birth date, "01" and the
    // gender, which makes the 17 that `withCheckDigit` expects. The date lands at index 6 to 13,
    // where `ageOf` reads it.
    const papers = {
      realNameMask,
      idcardNo: withCheckDigit(`331124${born}01${gender}`),
      idcardFrontUrl: idPhoto('身份证正面'),
      idcardBackUrl: idPhoto('身份证反面'),
    }
    const body = gender === 2 ? { height: 162, weight: 52 } : { height: 174, weight: 68 }
    const rest = {
      avatar: member.memberAvatar,
      gender,
      job,
      bodyType: 1,
      education: 5,
      singlePromise: 1,
      maritalStatus: 1,
    }
    // The profile holds a value for the fields in `REQUIRED` and the single promise, as a
    // submitted one must. A person with state 1 simply stays like this.
    return [{ ...account, verified: true, profileStatus: 1, profile: { ...papers, ...body, ...rest } }]
  })

/**
 * `tellHistory` uses this id for the messages and the approved account. Inside its loop over
 * `people`, the destructured `memberId` hides it.
 */
const { memberId } = APPROVED

const ORDER = '/ly/order/confirm?orderId=71002'
const NOTES: [Note['category'], title: string, content: string, actionPath?: string][] = [
  ['match', '本周优选已更新', '为你推荐了 3 位合适的人选，请在 72 小时内回应。', '/ly/weekly/index'],
  ['order', '红娘已联系对方', '王**正在和对方商量见面时间，请留意消息。', ORDER],
  ['system', '防骗提醒', '见面请选在公共场所，不要向对方转账或借款。'],
  ['match', '有人看过你的资料', '补充择偶要求，推荐会更合心意。', '/ly/mate-req/index'],
  ['order', '服务费托管中', '服务费由平台托管，双方确认见面后才会结算给红娘。', ORDER],
  ['system', '隐私设置提醒', '相册和收入只对互相同意的对象展示，可随时调整。', '/ly/privacy/index'],
]

export function tellHistory(world: World) {
  for (const { memberId, state = 0, reason = '' } of people) {
    // Approval lies 60 days back, after the account was opened 70 days ago and before the oldest
    // message below. The other verdicts are one day old.
    const at = Date.now() - (state === 2 ? 60 : 1) * DAY
    // States 0 and 1 get no verdict: there is nothing to judge, or the profile should stay in
    // audit.
    if (state > 1) judgeProfile(world, accountOf(world, memberId)!, state, reason, at)
  }
  // Counts down because `writeMessage` puts each message in front, so the oldest must be written
  // first. The 66 messages lie 17 hours apart, from 65 × 17 + 1 = 1106 hours ago to 1 hour ago,
  // and go through the six notes 11 times.
  for (let back = 65; back >= 0; back--) {
    const [category, title, content, actionPath] = NOTES[back % NOTES.length]
    const at = Date.now() - (back * 17 + 1) * HOUR
    // `writeMessage` returns the stored object, so it can be marked as read afterwards. The newest
    // nine (`back` 0 to 8) stay unread, three of each category.
    writeMessage(world, memberId, { category, title, content, actionPath }, at).readStatus = Number(back > 8)
  }
  const approved = accountOf(world, memberId)!
  approved.consents.push(consent(ENTRUST, daysAgo(46)))
  approved.privacy = { albumVisible: 1, incomeVisible: 0, addressVisible: 1 }
  Object.assign(approved.profile, {
    hobby: '爬山、做糕点、养花',
    selfIntro: '在镇上教语文，周末喜欢回家帮父母采茶。想找一位踏实顾家、说得上话的人。',
    incomeRange: 3,
    houseStatus: 3,
  })
  // Codes of an older app version on purpose: the app must still read them.
  approved.conditions = [
    { fieldCode: 'age', fieldValue: '29~37', weightType: 1, weightValue: 10 },
    { fieldCode: 'marital', fieldValue: '1', weightType: 1, weightValue: 0 },
    { fieldCode: 'height', fieldValue: 2, weightType: 1, weightValue: 6 },
    { fieldCode: 'education', fieldValue: '5', weightType: 2, weightValue: 6 },
    { fieldCode: 'incomeRange', fieldValue: '3', weightType: 2, weightValue: 3 },
    { fieldCode: 'smoking', fieldName: '吸烟情况', fieldValue: '不吸烟', weightType: 2, weightValue: 10 },
  ]
}
