/*
 * Registers the sellers' promotion area with its people, settings, history and hooks, and says
 * with which query each of its pages opens. Pages that show one record get its id from `seededId`,
 * which ties them to the seeded activities. Ids that can only be read from the finished world are
 * supplied by functions that receive it. At the end the table of queries becomes the openings, all
 * on the seller's side.
 */
import { defineArea, type Opening } from '../../../area'
import type { World } from '../../../world'
import { FIRST_SECKILL } from '../../promotion/platform'
import { hooks } from './hooks'
import { makePeople, makePromotions, seededId } from './seed'

/**
 * The seckill detail page combines this id with a stage of `seckills[1]`, so both must mean the
 * same seckill.
 */
const JOINED = `seckillId=${FIRST_SECKILL + 1}`

function formingTeam({ activities }: World) {
  // The comparison with 102 below narrows the type, since only pin groups have `teams`. The last
  // team is the one shown.
  const pin = activities.find(({ promotionId }) => promotionId === seededId('pin', 'running'))
  return `spellTeamId=${pin?.promotionType === 102 && pin.teams.at(-1)?.spellTeamId}`
}

/**
 * Full discounts of each type have the same three pages. For 'fullcut' and 201 the paths begin
 * with '/seller_activity/fullcut/'. Editing opens a draft, the only phase that `deskOf` lets
 * through, and `state=1` matches that phase.
 */
const fullPages = (folder: string, type: 201 | 203 | 204) => ({
  [`/seller_activity/${folder}/list`]: '',
  [`/seller_activity/${folder}/add`]: `fullId=${seededId(type, 'draft')}&type=update`,
  [`/seller_activity/${folder}/details`]: `fullId=${seededId(type, 'draft')}&state=1`,
})

/**
 * An empty query opens a page without parameters. The `state` in a query has to agree with the
 * seeded record it names: 1 for a draft, 3 for a running one.
 */
const QUERIES: Record<string, Opening['query']> = {
  '/seller_activity/index': '',
  ...fullPages('fullcut', 201),
  ...fullPages('discountYuan', 203),
  ...fullPages('discountItem', 204),
  '/seller_activity/coupon/list': '',
  '/seller_activity/coupon/add': `couponId=${seededId('coupon', 'draft')}&type=update`,
  '/seller_activity/coupon/details': `couponId=${seededId('coupon', 'running')}&state=3`,
  '/seller_activity/coupon/goods': '',
  '/seller_activity/stepGroup/list': '',
  '/seller_activity/stepGroup/add': `groupId=${seededId('ladder', 'draft')}&type=update`,
  '/seller_activity/stepGroup/detail': `groupId=${seededId('ladder', 'running')}&state=3`,
  '/seller_activity/stepGroup/team': `groupId=${seededId('ladder', 'ended')}`,
  '/seller_activity/stepGroup/goods': '',
  '/seller_spell/index': '',
  '/seller_spell/add': `spellId=${seededId('pin', 'draft')}&type=update`,
  '/seller_spell/details': `spellId=${seededId('pin', 'draft')}&state=1`,
  '/seller_spell/order': formingTeam,
  '/seller_spell/goods': '',
  '/seller_pre_sell/index': '',
  '/seller_pre_sell/add': `presellId=${seededId('deposit', 'draft')}&handle=update`,
  '/seller_pre_sell/details': `presellId=${seededId('deposit', 'draft')}&state=1`,
  '/seller_pre_sell/goods': '',
  '/seller_seckill/index': '',
  '/seller_seckill/search': 'lbl_index=1',
  '/seller_seckill/joinin_list': JOINED,
  '/seller_seckill/add': `seckillId=${FIRST_SECKILL + 2}`,
  '/seller_seckill/detail': ({ seckills }) => `${JOINED}&stageId=${seckills[1].stages[0].stageId}&tab=pass`,
  '/seller_seckill/goods': JOINED,
  '/seller_seckill/goods_list': '',
  '/seller_seckill/goods_list_detail': JOINED,
  '/seller_spreader/index': '',
  '/seller_spreader/goods': '',
  '/seller_spreader/details': '',
}

/**
 * Each path is wrapped in the same way, so a further page needs only an entry in `QUERIES`.
 */
export default defineArea({
  adds: { members: makePeople },
  settings: {
    seckill_seller_activity_rule: [
      '1. 报名商品须在售且库存充足，活动价不得高于销售价。',
      '2. 平台在一个工作日内审核，通过后商品按场次开抢。',
      '3. 同一商品同一时间只能参加一个活动。',
      '4. 秒杀订单请在48小时内发货。',
    ].join('\n'),
  },
  history: makePromotions,
  hooks,
  openings: Object.fromEntries(Object.entries(QUERIES).map(([path, query]) => [path, { side: 'seller', query }])),
})
