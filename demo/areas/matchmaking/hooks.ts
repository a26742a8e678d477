/*
 * Lets the demo play the parts that no user of the app can: the platform's auditors, the matched
 * person and the passing of time. Each of the three hooks is a table of actions that `hook` wraps
 * in the same steps: find the member by mobile, pick the action, run it, answer. An action narrows
 * the world's records to those waiting for it and takes one with `first`, which refuses if nothing
 * fits. The change itself is mostly left to the functions of the deals, so that it has the same
 * effects as elsewhere.
 */
import type { Hook } from '../../area'
import { refuse, sameId, say, type Call } from '../../core'
import type { World } from '../../world'
import { memberByMobile } from '../login/signIn'
import { accountOf } from './accounts'
import { judgeDispute, judgeRefund } from './deals/aftermath'
import { judgeQuote } from './deals/matchmakers'
import { attend } from './deals/meetings'
import { currentDeals, dealsOf, isHeld, isRefunding, peerFor } from './deals/orders'
import { judgePackageRefund } from './deals/packages'
import { decide, pairsOf } from './deals/picks'
import { bookDeposit, judgeQualification } from './deals/qualification'
import { matchmakerOf, otherOf } from './deals/shared'
import { judgeProfile } from './profile'
import { SUITOR } from './seed'

interface Task {
  world: World
  memberId: number
  data: Call['data']
  passed: boolean
  reason: string
  /** Returns the first row. With the field `id`, returns the row that contains this id. */
  first: <Row extends object>(rows: Row[]) => Row
}

/** Makes a hook with several actions. The field `what` selects the action, `mobile` the member. */
function hook(about: string, fields: Record<string, string>, acts: Record<string, (task: Task) => unknown>): Hook {
  // The first action listed is the default, so the order of the table matters.
  const [usual] = Object.keys(acts)
  return {
    about: `${about}. "what" is one of ${Object.keys(acts).join(', ')}`,
    fields: { what: usual, ...fields, id: '' },
    run({ world, data }) {
      const member = memberByMobile(world, data.mobile) ?? refuse(255, '没有这个会员')
      // A member of the mall need not have a matchmaking account, hence the second refusal.
      const { memberId } = accountOf(world, member.memberId) ?? refuse(255, '该会员尚未开通vu账号')
      const act = acts[data.what || usual] ?? refuse(255, '没有这项操作')
      // Without an id each row fits and the first wins. With one, the id is compared with every
      // top-level value of the row, so an order is found by its order id as well as its item id.
      const isMeant = (row: object) => !data.id || Object.values(row).some((value) => sameId(value, data.id))
      const first: Task['first'] = (rows) => rows.find(isMeant) ?? refuse(255, '没有可处理的记录')
      // A missing result counts as 2, approval. Any other number is a rejection.
      act({ world, memberId, data, first, passed: Number(data.result ?? 2) === 2, reason: String(data.reason ?? '') })
      return say('已处理')
    },
  }
}

const matchmaker = ({ world, memberId }: Task) => matchmakerOf(world, memberId) ?? refuse(255, '该会员没有红娘档案')
const dealIn = ({ world, memberId, first }: Task, ...states: number[]) =>
  first(dealsOf(world, memberId).filter(({ orderStatus }) => states.includes(orderStatus)))
/**
 * Still open: not agreed, before the deadline, and nobody has answered "unsuitable" (2).
 */
const openPairs = ({ world, memberId }: Task) =>
  pairsOf(world, memberId).filter(
    ({ agreedAt, decideUntil, decisions }) =>
      !agreedAt && decideUntil > Date.now() && !Object.values(decisions).includes(2),
  )

export const hooks = {
  'ly-audit': hook(
    'Matchmaking: the platform decides. "result" 2 approves, 3 rejects (profiles also 4, or 5 for supplements); a dispute refunds "share" of the fee',
    { mobile: '13800138000', result: '2', reason: '材料不清晰，请重新上传', share: '0.5' },
    {
      // Passes the number itself and not `passed`, because a profile has more than two verdicts.
      profile: ({ world, memberId, data, reason }) =>
        judgeProfile(world, accountOf(world, memberId)!, Number(data.result), reason),
      qualification: (task) => judgeQualification(task.world, matchmaker(task), task.passed, task.reason),
      deposit: (task) => bookDeposit(task.world, matchmaker(task)),
      quote({ world, memberId, first, passed, reason }) {
        // `filter` makes a new array, so reversing it puts the quote added last in front without
        // disturbing the world's order.
        const waiting = world.lyQuotes.filter(({ mmId, audit }) => mmId === memberId && audit === 'open')
        judgeQuote(world, first(waiting.reverse()), passed, reason)
      },
      // The last argument is the part of the fee to refund: 0.5 gives half back, a missing share
      // gives all, and a rejected dispute gives 0.
      dispute: ({ world, memberId, first, passed, data }) =>
        judgeDispute(world, first(dealsOf(world, memberId).filter(isHeld)), passed ? Number(data.share ?? 1) : 0),
      refund: ({ world, memberId, first, passed, reason }) =>
        judgeRefund(world, first(dealsOf(world, memberId).filter(isRefunding)), passed, reason),
      'package-refund'({ world, memberId, first, passed, reason }) {
        const waiting = world.lyPackageOrders.filter(
          (one) => one.memberId === memberId && one.refund?.refundStatus === 1,
        )
        judgePackageRefund(world, first(waiting), passed, reason)
      },
    },
  ),
  'ly-peer': hook(
    'Matchmaking: the person matched with this member acts',
    { mobile: SUITOR.mobile },
    {
      interest(task) {
        const { world, memberId, first } = task
        // Keeps the matches on which the other person has not answered yet.
        const waiting = openPairs(task).filter((pair) => !pair.decisions[otherOf(pair, memberId)])
        // Matches this member already said yes to (1) come before undecided ones (0), so the
        // answer below completes an agreement where it can.
        const pair = first(waiting.sort((a, b) => (b.decisions[memberId] ?? 0) - (a.decisions[memberId] ?? 0)))
        decide(world, pair, otherOf(pair, memberId), 1)
      },
      attendance(task) {
        // Status 5 is included because one of the two may have confirmed already.
        const deal = dealIn(task, 4, 5)
        attend(task.world, deal, peerFor(deal, task.memberId))
      },
    },
  ),
  'ly-time': hook(
    'Matchmaking: a deadline of this member passes',
    { mobile: SUITOR.mobile },
    {
      dispute(task) {
        // The deadline moves to now before `currentDeals` runs, so that call finds it reached.
        dealIn(task, 6, 7).disputeUntil = Date.now()
        currentDeals(task.world)
      },
      payment(task) {
        dealIn(task, 2).payUntil = Date.now()
        currentDeals(task.world)
      },
      // Takes the newest snapshot first and changes the stored row itself, since `filter` copies
      // the list but not its rows.
      snapshot: ({ world, memberId, first }) =>
        (first(world.lySnapshots.filter((one) => one.memberId === memberId).reverse()).validUntil = Date.now()),
      // A deadline equal to now no longer passes the test in `openPairs`, so the match drops out
      // of the open ones at once.
      decision: (task) => (task.first(openPairs(task)).decideUntil = Date.now()),
    },
  ),
}
