/*
 * Finds partners for a member, scores them and records what both sides decide. Opening the weekly
 * list is also what creates new pairs, which are stored so that later calls return the same ones.
 * A pair collects one decision per member, and its state is worked out from these, the agreement
 * time and the deadline. When both have said yes, the pair is agreed, and the members choose a
 * matchmaker or swap numbers directly.
 */
import type { MatchItem, ScoreDetail, StoredCondition } from '@/api/zozorazor/records'
import { DAY, HOUR, refuse, sameId, timeText, type Call } from '../../../core'
import type { World } from '../../../world'
import { accountOf } from '../accounts'
import { ageOf, progressOf } from '../profile'
import type { LyAccount } from '../records'
import type { Pair } from './records'
import { nicknameOf, notify, otherOf, ownId } from './shared'

const PICKS_A_WEEK = 3
const WIDEST_AGE_GAP = 10

/**
 * Education codes start at 2, so 2 gives the first entry and 8 the last. A missing value leads to
 * a negative index and gives undefined.
 */
export const educationOf = ({ profile }: LyAccount) =>
  ['初中', '高中', '中专', '大专', '本科', '硕士', '博士'][(profile.education ?? 0) - 2]
/**
 * No coordinates are involved: the distance is derived from the regions and the two IDs, so it is
 * the same on every call and from both sides. IDs 10 and 13 give 1.5 + 23 % 7 = 3.5 in one region,
 * and 10.5 across two.
 */
export const distanceOf = (a: LyAccount, b: LyAccount) =>
  (a.regionName === b.regionName ? 1.5 : 8.5) + ((a.memberId + b.memberId) % 7)

function meets({ profile, regionName }: LyAccount, { fieldCode, fieldValue }: StoredCondition) {
  const wish = String(fieldValue ?? '')
  const among = (value = 0) => wish.split(',').includes(String(value))
  // Reads a range such as "25-32" or "25~32". With a single number `most` is undefined, and the
  // age test then uses 99 as the upper limit.
  const [least, most] = wish.split(/[-~]/).map(Number)
  // A missing age counts as 0, so it fails a condition that sets a positive minimum.
  const age = ageOf(profile) ?? 0
  const tests: Record<string, boolean> = {
    age: age >= least && age <= (most || 99),
    marital: among(profile.maritalStatus),
    child: among(profile.hasChild),
    height: (profile.height ?? 0) >= least,
    edu: (profile.education ?? 0) >= least,
    income: (profile.incomeRange ?? 0) >= least,
    area: regionName.includes(wish),
  }
  // An empty wish or an unknown field code counts as met, so neither can exclude anyone.
  return !wish || (tests[fieldCode] ?? true)
}

/** Whether a condition is a must (必备). With weight 3 or 6 it counts as a bonus (加分), as on the app's page. */
const isMust = ({ weightType, weightValue }: StoredCondition) => weightType === 1 && ![3, 6].includes(weightValue ?? 0)
/**
 * Checks one direction only, so recommend calls it both ways. A member without musts accepts
 * everyone.
 */
const suits = (who: LyAccount, other: LyAccount) => who.conditions.filter(isMust).every((one) => meets(other, one))
const ageGap = (a: LyAccount, b: LyAccount) => Math.abs((ageOf(a.profile) ?? 0) - (ageOf(b.profile) ?? 0))

function scoresOf(world: World, own: LyAccount, other: LyAccount): ScoreDetail[] {
  // Points are worked out per row below. A gap of 4 years gives 30 - 4 = 26, a distance of 3.5 km
  // gives 10 - 3.5 / 3, rounded to 9, and 3 of 4 conditions met give 18.75, rounded to 19.
  const [gap, km] = [ageGap(own, other), distanceOf(own, other)]
  const met = own.conditions.filter((one) => meets(other, one)).length
  const wishes = own.conditions.length
  const { completeness } = progressOf(world, other)
  const sameSchooling = own.profile.education === other.profile.education
  // prettier-ignore
  const rows: [code: string, name: string, weight: number, points: number, why: string][] = [
    ['base', '条件匹配', 30, 30 - gap, `年龄相差 ${gap} 岁`],
    ['mate', '择偶匹配', 25, wishes ? (25 * met) / wishes : 20, wishes ? `满足 ${met} / ${wishes} 项择偶条件` : '尚未设置择偶条件'],
    ['distance', '距离', 10, 10 - km / 3, `相距约 ${km} 公里`],
    ['credit', '信用', 10, 10, '没有违约记录'],
    ['active', '活跃', 8, (8 * completeness) / 100, `资料完整度 ${completeness}%`],
    ['realname', '实名', 7, other.verified ? 7 : 0, other.verified ? '已完成实名认证' : '尚未实名'],
    ['matchmaker', '红娘', 5, own.regionName === other.regionName ? 5 : 3, '所在乡镇有认证红娘'],
    ['taste', '偏好', 5, sameSchooling ? 5 : 3, sameSchooling ? '学历相当' : '生活方式相近'],
    ['risk', '风险惩罚', 5, 0, '没有被举报的记录'],
  ]
  const hasMusts = [...own.conditions, ...other.conditions].some(isMust)
  // Each row is rounded before scoreOf adds them up, so the total equals the sum of the points
  // shown.
  return rows.map(([dimCode, dimName, weight, points, explainText]) => ({
    dimCode,
    dimName,
    weight,
    weightedScore: Math.round(points),
    explainText,
    isMust: Number(dimCode === 'mate' && hasMusts),
  }))
}

/**
 * The score depends on the side: it uses the conditions of `own` and the completeness and
 * verification of `other`. Swapping the two can change it.
 */
export const scoreOf = (world: World, own: LyAccount, other: LyAccount) =>
  scoresOf(world, own, other).reduce((all, { weightedScore = 0 }) => all + weightedScore, 0)

export const pairsOf = (world: World, memberId: number) =>
  world.lyPairs.filter((one) => one.memberIds.includes(memberId))
/**
 * Does not check who is asking. Use ownPair for an ID that comes from a call.
 */
export const pairOf = (world: World, itemId: unknown) => world.lyPairs.find((one) => sameId(one.itemId, itemId))
export const ownPair = (call: Call, itemId: unknown) =>
  pairsOf(call.world, ownId(call)).find((one) => sameId(one.itemId, itemId)) ?? refuse(255, '匹配项不存在')
/**
 * The 72 hours count from `madeAt`, so a pair given an earlier time has less time left to decide.
 */
export const newPair = (itemId: number, a: number, b: number, madeAt = Date.now()): Pair => ({
  itemId,
  memberIds: [a, b],
  decisions: {},
  madeAt,
  decideUntil: madeAt + 72 * HOUR,
})

function stateOf(pair: Pair, memberId: number): [status: number, desc: string] {
  // Agreement comes first, so an agreed pair does not time out when the deadline passes. A refusal
  // also stays visible after the deadline.
  if (pair.agreedAt) return [3, '已互相同意']
  if (pair.decisions[memberId] === 2) return [4, '已标记不合适']
  if (pair.decisions[otherOf(pair, memberId)] === 2) return [4, '对方已婉拒']
  if (pair.decideUntil <= Date.now()) return [5, '已超时关闭']
  return pair.decisions[memberId] ? [2, '已表达兴趣，等待对方回应'] : [1, '待决策']
}

function weekStart() {
  // The week changes on Monday at 02:00 local time. Moving the clock back two hours puts Monday
  // 01:00 on Sunday, and the next line then goes back six days to the Monday before.
  const monday = new Date(Date.now() - 2 * HOUR)
  monday.setDate(monday.getDate() - ((monday.getDay() + 6) % 7))
  return monday.setHours(2, 0, 0, 0)
}

/** Returns the recommendations of the last 7 days, and adds missing ones. Nobody is recommended twice. */
function recommend(world: World, own: LyAccount) {
  if (own.profileStatus !== 2) return []
  const known = pairsOf(world, own.memberId)
  const current = known.filter(({ madeAt }) => madeAt > Date.now() - 7 * DAY)
  // The other person must pass the same tests in both directions and must not appear in any
  // earlier pair, however old. The count is kept from going below 0 because a negative end would
  // make `slice` return people instead of none.
  const fresh = world.lyAccounts
    .filter((other) => other.profileStatus === 2 && other.profile.gender !== own.profile.gender)
    .filter((other) => !known.some(({ memberIds }) => memberIds.includes(other.memberId)))
    .filter((other) => ageGap(own, other) <= WIDEST_AGE_GAP && suits(own, other) && suits(other, own))
    .sort((a, b) => scoreOf(world, own, b) - scoreOf(world, own, a))
    .slice(0, Math.max(0, PICKS_A_WEEK - current.length))
    .map(({ memberId }) => newPair(world.newId(), own.memberId, memberId))
  // Storing the new pairs here makes the next call count them as current, so the list does not
  // grow with each visit.
  world.lyPairs.push(...fresh)
  return [...current, ...fresh]
}

export function weeklyOf(world: World, own: LyAccount) {
  const pairs = recommend(world, own)
  const items = pairs
    .map((pair): MatchItem => {
      const other = accountOf(world, otherOf(pair, own.memberId))!
      const { nickname, regionName, profile } = other
      const [matchStatus, matchStatusDesc] = stateOf(pair, own.memberId)
      return {
        itemId: pair.itemId,
        nickname,
        regionName,
        avatarUrl: profile.avatar,
        age: ageOf(profile),
        job: profile.job,
        matchStatus,
        matchStatusDesc,
        canDecide: Number(matchStatus === 1),
        educationDesc: educationOf(other),
        remainHours: Math.max(0, Math.floor((pair.decideUntil - Date.now()) / HOUR)),
        totalScore: scoreOf(world, own, other),
        scoreDetails: scoresOf(world, own, other),
        highlight: regionName === own.regionName ? '同在一个镇，见面方便' : profile.hobby && `平时喜欢${profile.hobby}`,
      }
    })
    .sort((a, b) => b.totalScore - a.totalScore)
  // A member who has not decided gives undefined and is left out. A refusal (2) counts as decided
  // but not as agreed.
  const decisions = pairs.map((pair) => pair.decisions[own.memberId])
  return {
    batchNo: `W${timeText(weekStart()).slice(0, 10).replaceAll('-', '')}`,
    expireTime: timeText(weekStart() + 7 * DAY),
    totalCount: items.length,
    decidedCount: decisions.filter(Boolean).length,
    agreeCount: decisions.filter((decision) => decision === 1).length,
    items: items.map((item, at) => ({ ...item, rankNo: at + 1 })),
  }
}

/** Reason that the app sends if a member wants no matchmaker. */
const BY_THEMSELVES = '自助牵线互选'

function exchangeNumbers(world: World, pair: Pair) {
  // Both a repeated request and the moment of agreement can lead here, and this flag keeps the
  // messages from going out twice.
  if (pair.hasNumbers) return
  pair.hasNumbers = true
  for (const memberId of pair.memberIds) {
    const { nickname, mobile } = accountOf(world, otherOf(pair, memberId))!
    const number = `${mobile.slice(0, 3)}****${mobile.slice(-4)}`
    const content = `${nickname}的手机号是 ${number}，可以自行沟通了。`
    notify(world, [memberId], 'match', '已交换联系方式', content, `/ly/match/detail?itemId=${pair.itemId}`)
  }
}

export function decide(world: World, pair: Pair, memberId: number, decision: number, reason?: string) {
  if (decision !== 1 && decision !== 2) refuse(255, '决策不正确')
  const [status, desc] = stateOf(pair, memberId)
  if (decision === 1 && status === 3 && reason === BY_THEMSELVES) return exchangeNumbers(world, pair)
  // Runs before the early return below, so a member who already said yes can still ask to go
  // without a matchmaker. The mark of one member is enough.
  if (decision === 1 && status < 3 && reason === BY_THEMSELVES) pair.byThemselves = true
  // A repeated yes changes nothing and sends no second message. A no after one's own yes still
  // gets through while the other has not answered.
  if (decision === 1 && (status === 2 || status === 3)) return
  if (status > 2) refuse(255, `该推荐${desc}，不能再决策`)
  pair.decisions[memberId] = decision
  if (decision === 2) return
  const otherId = otherOf(pair, memberId)
  const { itemId } = pair
  if (pair.decisions[otherId] !== 1) {
    const content = `${nicknameOf(world, memberId)}对你表达了兴趣，请在决策期内回应。`
    return notify(world, [otherId], 'match', '有人对你感兴趣', content, `/ly/match/detail?itemId=${itemId}`)
  }
  // The other member said yes first, so they are recorded as the asker.
  Object.assign(pair, { agreedAt: Date.now(), askerId: otherId })
  notify(world, pair.memberIds, 'match', '你们已互相同意', '可以选择撮合方式了。', `/ly/mode/index?itemId=${itemId}`)
  // Carries out a wish that was marked before both had agreed.
  if (pair.byThemselves) exchangeNumbers(world, pair)
}
