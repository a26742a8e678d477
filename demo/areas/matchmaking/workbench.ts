/*
 * Gathers what the matchmaking home page shows: identity, progress, guides, to-dos, order cards,
 * membership and menu entries. `workbenchOf` reads the current state through the helpers of
 * profile, messages, orders, packages and picks, and keeps nothing between calls. Guides and
 * to-dos are tables of condition and row that `when` filters, so the order of the table is the
 * order on the page. Numbers that appear twice, such as the open picks in a badge and a to-do,
 * come from one variable and cannot differ.
 */
import type { Guide, Membership, OrderInFlight, Workbench } from '@/api/zozorazor/records'
import type { World } from '../../world'
import { DAY } from '../../core'
import { dealOfItem, dealsOf, isInFlight, isRefunding, orderRow, shownStatus } from './deals/orders'
import { packageOf, rightsInForce, rightsRecord } from './deals/packages'
import { pairsOf, weeklyOf } from './deals/picks'
import { nicknameOf, otherOf } from './deals/shared'
import { unreadOf } from './messages'
import { ageOf, maskedName, needsVerifying, progressOf } from './profile'
import type { LyAccount } from './records'

/** Returns the rows whose condition is true. */
const when = <Row>(rows: [holds: unknown, row: Row][]) => rows.filter(([holds]) => holds).map(([, row]) => row)

const ENTRIES = [
  ['weekly', '本周优选', 'heart', '/ly/weekly'],
  ['profile', '我的资料', 'user', '/ly/profile/basic'],
  ['progress', '资料进度', 'doc', '/ly/inherit/todo'],
  ['mateReq', '择偶要求', 'heart', '/ly/mate-req'],
  ['message', '消息中心', 'mail', '/ly/message'],
  ['rights', '我的会员', 'crown', '/ly/member/mine'],
  ['verify', '实名认证', 'shield', '/ly/verify'],
  ['privacy', '隐私设置', 'lock', '/ly/privacy'],
  ['consent', '协议与授权', 'doc', '/ly/consent'],
  ['safety', '安全中心', 'shield', '/ly/safety'],
  ['member', '会员套餐', 'crown', '/ly/member/compare'],
  ['matchmaker', '红娘服务', 'phone', '/ly/matchmaker'],
]

const MEETING = ['primary', '查看见面安排', '/ly/meet/appoint']
/**
 * The keys are order statuses and also decide which orders get a card, through the `in` test in
 * `cardsOf`. The row itself is looked up by `shownStatus`, so a status that this returns for a
 * listed order needs a key here too, or the destructuring throws.
 */
const ORDER_CARDS: Record<number, string[]> = {
  2: ['warning', '去支付', '/ly/pay'],
  3: ['primary', '安排见面', '/ly/meet/appoint'],
  4: MEETING,
  5: MEETING,
  6: ['success', '去评价', '/ly/settle'],
  7: ['danger', '查看争议', '/ly/dispute'],
  8: ['info', '查看结算', '/ly/settle'],
}

const REFUNDING = ['warning', '查看进度', '/ly/message']

/**
 * An order in status 2 appears only for the member in `deal.memberId`; from status 3 on, it
 * appears for whomever `dealsOf` returns it.
 */
const cardsOf = (world: World, { memberId }: LyAccount): OrderInFlight[] =>
  dealsOf(world, memberId)
    .filter((deal) => deal.orderStatus in ORDER_CARDS && (deal.orderStatus > 2 || deal.memberId === memberId))
    .map((deal) => {
      const { orderId, orderStatusDesc: statusDesc, orderNo, mmName } = orderRow(world, deal)
      // A running refund takes precedence over the card of the order's status.
      const [tone, actionText, path] = isRefunding(deal) ? REFUNDING : ORDER_CARDS[shownStatus(deal)]
      const texts = { statusDesc, title: `红娘 ${mmName}的牵线服务`, desc: `订单 ${orderNo}`, actionText }
      // The id is appended as the whole query, so the paths in the card tables must not contain
      // one.
      return { orderId, tone, ...texts, actionPath: `${path}?orderId=${orderId}` }
    })

function membershipOf(world: World, account: LyAccount): Membership | null {
  // Only the first row counts. Without one the result is null, which makes `memberFlag` false and
  // leaves `memberName` undefined.
  const rights = rightsInForce(world, account.memberId, 1)[0]
  if (!rights) return null
  const { packageName, rightsStatusDesc, beginTime, endTime, remainDays, timesRemain, timesTotal } =
    rightsRecord(rights)
  const isOnTop = !!packageOf(rights).rightsList?.includes('资料置顶')
  // `progressPercent` is the share of the term that is left, not used: 30 days of 90 give 33. If
  // the package includes introductions but none remain, the second item reads "剩 0 次" and is
  // disabled; "未包含" is for a total of 0.
  return {
    packageName,
    rightsStatusDesc,
    endTime,
    remainDays,
    progressPercent: Math.round((100 * remainDays * DAY) / (Date.parse(endTime) - Date.parse(beginTime))),
    items: [
      { name: '每周优选推荐', remainText: '不限次数', enabled: true },
      { name: '红娘牵线', remainText: timesTotal ? `剩 ${timesRemain} 次` : '未包含', enabled: !!timesRemain },
      { name: '资料置顶', remainText: isOnTop ? '已包含' : '未包含', enabled: isOnTop },
    ],
    tip: '到期后未使用的次数不再保留',
  }
}

export function workbenchOf(world: World, account: LyAccount): Workbench {
  const { profile, profileStatus, reason, verified, conditions, nickname, regionName } = account
  const progress = progressOf(world, account)
  const { requiredMissing: missing, realnameEnabled, profileStatusDesc, rejectReason } = progress
  const unverified = needsVerifying(world, account)
  const orders = cardsOf(world, account)
  const member = membershipOf(world, account)
  const picks = weeklyOf(world, account).items.filter(({ canDecide }) => canDecide).length
  // Keeps the pairs that have agreed but not yet chosen how to go on. Once a pair has `hasNumbers`
  // set or a deal for its item, its to-do disappears.
  const agreed = pairsOf(world, account.memberId).filter(
    (pair) => pair.agreedAt && !pair.hasNumbers && !dealOfItem(world, pair.itemId),
  )
  // The keys must be codes from `ENTRIES`; an entry without a key here gets badge 0.
  const badges: Record<string, number> = { weekly: picks, message: unreadOf(world, account).all }

  const guide = (title: string, desc: string, minutes: number, actionPath: string) => ({
    title,
    desc,
    minutes,
    actionPath,
  })
  // `seq` is given after this filter, so the guides that remain are numbered from 1 without gaps.
  const guides = when<Guide>([
    [unverified, guide('完成实名认证', '核验姓名与身份证号', 2, '/ly/verify')],
    [!profileStatus, guide('填写个人资料', '头像、证件与基本情况', 5, '/ly/profile/basic')],
    [!conditions.length, guide('设置择偶要求', '告诉我们你在找什么样的人', 3, '/ly/mate-req')],
    [!orders.length, guide('完成首单撮合', '从本周优选开始', 10, '/ly/weekly')],
  ])

  const todo = (bizType: number, title: string, subTitle: string, actionPath: string, count = 1) => ({
    bizType,
    title,
    subTitle,
    actionPath,
    count,
  })
  // A count serves as its own condition, so 0 hides the row. With 3 rows missing, the second to-do
  // says 3 and has count 3. Status 0 with nothing missing asks for submission, statuses 3 to 5 ask
  // for another one, and 1 and 2 ask for neither.
  const todos = when([
    [unverified, todo(5, '完成实名认证', '实名后才能提交审核', '/ly/verify')],
    [missing, todo(1, '补全基础资料', `还有 ${missing} 项未填写`, '/ly/inherit/todo', missing)],
    [!missing && !profileStatus, todo(2, '提交资料审核', '基础资料已齐全', '/ly/inherit/todo')],
    [profileStatus > 2, todo(2, `${profileStatusDesc}，请重新提交`, reason, '/ly/inherit/todo')],
    [picks, todo(4, '本周优选待决策', `${picks} 位推荐在等你的回应`, '/ly/weekly', picks)],
  ]).concat(
    agreed.map((pair) => {
      const name = nicknameOf(world, otherOf(pair, account.memberId))
      return todo(4, '选择撮合方式', `你和${name}已互相同意`, `/ly/mode?itemId=${pair.itemId}`)
    }),
  )

  // Despite its name, `profile.realNameMask` can hold the full name, so it is masked here, and
  // left empty until the member is verified. `orderInFlightCount` follows `isInFlight`, not the
  // card table, so it can differ from the number of cards.
  return {
    identity: {
      profileStatus,
      profileStatusDesc,
      rejectReason,
      realnameEnabled,
      verifyStatus: progress.verifyStatus,
      verifyStatusDesc: !realnameEnabled ? '未启用' : verified ? '已实名' : '未实名',
      realNameMask: verified ? maskedName(profile.realNameMask) : '',
      nickname,
      genderDesc: ['', '男', '女'][profile.gender ?? 0],
      age: ageOf(profile),
      regionName,
      memberFlag: !!member,
      memberName: member?.packageName,
    },
    progress: { ...progress, summary: missing ? `还有 ${missing} 项基础资料待补全` : '基础资料已齐全，可以提交审核' },
    guides: guides.map((one, at) => ({ seq: at + 1, ...one })),
    todos,
    todoTotal: todos.length,
    orders,
    orderInFlightCount: dealsOf(world, account.memberId).filter(isInFlight).length,
    member,
    entries: ENTRIES.map(([code, name, icon, path]) => ({ code, name, icon, path, badge: badges[code] ?? 0 })),
  }
}
