/*
 * Gives all kinds of shop activities their states, form checks and route handlers. A new activity
 * is a draft; publishing clears its mark, and from then on the clock decides its phase until a new
 * mark makes it invalid. `deskOf` builds the handlers for one type around a `read` function, and
 * looks up records through `plansOf`, which limits them to the calling shop. Adding, editing and
 * publishing all check for overlaps before they change anything. Deletion only flags a record, and
 * `plansOf` then skips it.
 */
import { paged, refuse, sameId, say, timeText, type Call, type Fields } from '../../../core'
import type { World } from '../../../world'
import { goodsOf } from '../../goods/find'
import { goodsIdsOf, isOver } from '../../goods/goods'
import { failTeam } from '../../order/orders'
import type { Activity, FullDiscount, Plan } from '../../promotion/records'

/* Shared by all kinds of a shop's activities: states, lists, row actions and checks of the forms. */

const STATES = ['待发布', '未开始', '进行中', '已结束', '已失效']
/** For pin groups and presales, state 4 means invalid and 5 over. Before their start, only drafts can be deleted. */
const isOfDesk = ({ promotionType }: Plan) => promotionType === 102 || promotionType === 103

/**
 * Returns 1 draft, 2 not started, 3 running, 4 over or 5 invalid. A mark outweighs the times, so a
 * draft stays a draft after its end has passed. At the very moment of `endTime` the activity is
 * already over.
 */
function phaseOf({ mark, startTime, endTime }: Plan) {
  if (mark) return mark === 'draft' ? 1 : 5
  return endTime <= timeText() ? 4 : startTime <= timeText() ? 3 : 2
}

export function planRow(plan: Plan) {
  const phase = phaseOf(plan)
  const { startTime, endTime } = plan
  // Subtracting from 9 swaps 4 and 5 for pin groups and presales: an invalid one has phase 5 and
  // state 4. The text must come from the unswapped phase.
  return { state: phase > 3 && isOfDesk(plan) ? 9 - phase : phase, stateValue: STATES[phase - 1], startTime, endTime }
}

/**
 * Any falsy value refuses, so a length of 0 or an empty string can be passed directly.
 */
export const must = (holds: unknown, msg: string) => void (holds || refuse(255, msg))

/**
 * Numeric text is accepted and returned as a number. Empty text converts to 0, so it passes only
 * if `least` allows 0.
 */
export const wholeOf = (value: unknown, least: number, name: string) =>
  Number.isInteger(Number(value)) && Number(value) >= least
    ? Number(value)
    : refuse(255, `${name}须为不小于${least}的整数`)

/**
 * The text itself is tested, because a number no longer shows how it was written: '9.90' passes,
 * '9.905' and '1e3' do not. '0.00' has the right form but fails the second test.
 */
export const amountOf = (value: unknown, name: string) =>
  /^\d+(\.\d{0,2})?$/.test(String(value)) && Number(value) > 0
    ? Number(value)
    : refuse(255, `${name}须大于0，最多两位小数`)

export function listOf(json: unknown): Fields[] {
  try {
    const list = JSON.parse(String(json))
    if (Array.isArray(list) && list.length) return list
  } catch {
    // Invalid JSON is refused below, like an empty list.
  }
  // Valid JSON that is not a list ends here too. Inside the `try`, this refusal would be caught
  // and lost.
  refuse(255, '活动内容不能为空')
}

export const labelsOf = ({ activityLabels }: World, type: number) =>
  activityLabels.filter((one) => one.promotionType === type)
/**
 * Finds hidden labels as well, so an activity keeps its label's name after the label is withdrawn.
 * An unknown id gives ''.
 */
export const labelNameOf = ({ activityLabels }: World, id?: number) =>
  activityLabels.find(({ labelId }) => labelId === id)?.labelName ?? ''
/**
 * Forms may use only labels that are shown and belong to this type of activity.
 */
export const offeredLabel = (world: World, type: number, id: unknown) =>
  labelsOf(world, type).find(({ labelId, isShow }) => isShow && sameId(labelId, id))?.labelId ??
  refuse(255, '请选择活动标签')

/** Fields that every new activity has. */
export function draftOf(world: World, name: unknown, { startTime, endTime }: Fields) {
  // Without the fallback, a missing name would become the text 'undefined' and pass.
  must(String(name ?? '').trim(), '请输入活动名称')
  // A missing time fails too, since a comparison with undefined is false.
  must(startTime < endTime, '结束时间应大于开始时间')
  return {
    promotionId: world.newId(),
    promotionName: String(name),
    startTime: `${startTime}`,
    endTime: `${endTime}`,
    mark: 'draft' as const,
  }
}

type Own = Activity | FullDiscount
/**
 * Full discounts name their shop. Other activities belong to the shop of their goods, which must
 * therefore exist.
 */
const shopOf = (world: World, plan: Own) => ('storeId' in plan ? plan.storeId : goodsOf(world, plan.goodsId)!.storeId)

export const plansOf = <Type extends Own['promotionType']>(
  { world, seller }: Pick<Call, 'world' | 'seller'>,
  type: Type,
) =>
  [...world.activities, ...world.fullDiscounts].filter(
    (plan): plan is Own & { promotionType: Type } =>
      plan.promotionType === type && !plan.isDeleted && shopOf(world, plan) === seller().storeId,
  )

/** Refuses overlapping plans. A goods has one activity at a time, a shop one full discount of each type. */
export function checkOverlap(world: World, plan: Own, formerId = plan.promotionId) {
  // A full discount competes with those of the same shop and type. Any other activity competes
  // with those below type 106 that share at least one of its goods.
  const rivals: Plan[] =
    'storeId' in plan
      ? world.fullDiscounts.filter((one) => one.storeId === plan.storeId && one.promotionType === plan.promotionType)
      : world.activities.filter(
          (one) => one.promotionType < 106 && goodsIdsOf(one).some((id) => goodsIdsOf(plan).includes(id)),
        )
  // Entries that wait for approval block the time as well. `formerId` leaves out the stored
  // version of the plan itself. Both time comparisons are strict, so one plan may start at the
  // moment another ends.
  const rival = rivals
    .filter((one) => one.promotionId !== formerId && (!isOver(one) || one.mark === 'waiting'))
    .find((one) => one.startTime < plan.endTime && plan.startTime < one.endTime)
  if (rival) refuse(255, `活动时间与“${rival.promotionName}”重叠`)
}

/** Route handlers that all kinds of activities need. `read` turns the submitted form into a draft. */
export function deskOf<Type extends Own['promotionType']>(
  type: Type,
  idField: string,
  read: (call: Call) => Own & { promotionType: Type },
) {
  // The ownership check for the handlers below: the id of another shop's activity, or of a deleted
  // one, is refused as unknown.
  const one = (call: Call) =>
    plansOf(call, type).find(({ promotionId }) => sameId(promotionId, call.data[idField])) ?? refuse(255, '活动不存在')

  // The refusal names the current state, for example '进行中的活动不能删除'.
  function inPhase(call: Call, phases: number[], action: string) {
    const plan: Own = one(call)
    return phases.includes(phaseOf(plan)) ? plan : refuse(255, `${planRow(plan).stateValue}的活动不能${action}`)
  }

  return {
    one,
    /** Newest first. */
    list<Row>(call: Call, name: string | undefined, rowOf: (plan: Own & { promotionType: Type }) => Row) {
      const { state, startTime, endTime, type: presellType } = call.data
      // The state is compared with that of `planRow`, which is the number the page knows. The time
      // filter keeps plans that touch the range: 1 to 5 March finds one from 4 to 9 March.
      const found = plansOf(call, type)
        .filter((plan: Own) => !presellType || (plan.promotionType === 103 && sameId(plan.type, presellType)))
        .filter((plan) => plan.promotionName.includes(name ?? '') && (!state || sameId(planRow(plan).state, state)))
        .filter((plan) => !startTime || (plan.startTime <= endTime && startTime <= plan.endTime))
      // Plans are appended as they are made, so reversing puts the newest first. `found` is a
      // filtered copy, and the world's order stays as it was.
      return paged(call, found.reverse().map(rowOf))
    },
    add(call: Call) {
      const { world } = call
      const plan: Own = read(call)
      checkOverlap(world, plan)
      if ('storeId' in plan) world.fullDiscounts.push(plan)
      else world.activities.push(plan)
      return say('添加成功')
    },
    update(call: Call) {
      const former = inPhase(call, [1], '编辑')
      // The draft from `read` takes over the former id, so that references hold and `checkOverlap`
      // does not find the stored version as a rival.
      const plan: Own = { ...read(call), promotionId: former.promotionId }
      checkOverlap(call.world, plan)
      // Changes the stored object in place. A field that `read` leaves out keeps its former value.
      Object.assign(former, plan)
      return say('编辑成功')
    },
    publish(call: Call) {
      const plan = inPhase(call, [1], '发布')
      // A draft may have been left lying until its end passed; published then, it would be over at
      // once.
      must(plan.endTime > timeText(), '活动时间已过，请先编辑')
      checkOverlap(call.world, plan)
      plan.mark = undefined
      return say('发布成功')
    },
    invalid(call: Call) {
      // A percentage off a total (203) can be stopped only while it runs, other activities also before.
      const plan = inPhase(call, type === 203 ? [3] : [2, 3], '失效')
      plan.mark = 'invalid'
      // Teams that are still forming (state 1) cannot be completed any more, so they fail together
      // with the activity.
      if (plan.promotionType === 102) for (const team of plan.teams) if (team.state === 1) failTeam(call.world, team)
      return say('活动已失效')
    },
    del(call: Call) {
      // A published pin group or presale that has not started must be made invalid before it can
      // be deleted.
      const plan = inPhase(call, isOfDesk(one(call)) ? [1, 4, 5] : [1, 2, 4, 5], '删除')
      // The record stays in the world. The mark makes it count as invalid also where `isDeleted`
      // is not looked at.
      Object.assign(plan, { mark: 'invalid', isDeleted: true })
      return say('删除成功')
    },
  }
}
