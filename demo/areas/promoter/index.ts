/*
 * Connects the promoter code to the demo world: records, seeds, settings, event handlers, hooks
 * and the data with which pages open. Commission follows the order events, from `freeze` on
 * payment to `payOut` on receipt, while refunds lead to `makeVoid` or `followRefund`. The hooks
 * act for the platform: one changes how members qualify, the other decides on applications.
 */
import { defineArea } from '../../area'
import { refuse } from '../../core'
import { memberByMobile } from '../login/signIn'
import { followRefund, freeze, makeVoid, payOut } from './commission'
import { setState } from './promoters'
import { makeLabels, makeMembers, makeOrders, makePromotedGoods, makeSpreaders, PROMOTER } from './seed'

const as = PROMOTER.mobile

/**
 * Paying for the gift bag sets state 2 directly, so the buyer becomes a promoter without a review.
 */
export default defineArea({
  records: {
    spreaderLabels: makeLabels,
    spreaderGoods: makePromotedGoods,
    spreaders: makeSpreaders,
    // Starts empty because the rows come from the `order-paid` handler, also for the seeded
    // orders.
    spreaderOrders: () => [],
  },
  adds: { members: makeMembers },
  settings: {
    spreader_become_type: '4',
    spreader_min_amount: '100',
    spreader_min_num: '3',
    spreader_share_image: '/img/logo/megaphone-peach.svg',
    spreader_gift_bag_image: '/img/goods/basket-single-peach.svg',
    spreader_gift_bag_name: '推手开张礼包',
    spreader_gift_bag_description: '一次购买，长期有效：开自己的小店，分享商品赚佣金，邀请乡亲再得奖励。',
    spreader_gift_bag_amount: '39.90',
  },
  history: makeOrders,
  on: {
    'order-paid': freeze,
    'order-received': payOut,
    'order-refunded': makeVoid,
    'after-sale-moved': followRefund,
    'payment-settled': (world, { purpose, memberId }) => purpose === 'gift-bag' && setState(world, memberId, 2),
  },
  hooks: {
    'promoter-way': {
      about: 'How members become promoters: 1 apply, 2 spend enough, 3 place enough orders, 4 buy the gift bag',
      fields: { type: '1' },
      // Stored as text like the other settings; `progressOf` turns it back into a number. `void`
      // keeps the assigned text out of the hook's result.
      run: ({ world, data }) => void (world.settings.spreader_become_type = String(data.type)),
    },
    'promoter-audit': {
      about: 'The platform approves one application to become a promoter, or all. With a failReason it refuses',
      fields: { mobile: '', failReason: '' },
      run({ world, data }) {
        // An empty mobile selects all applications under review. A mobile that belongs to no
        // member matches none, so the hook refuses and does not approve everybody.
        const waiting = world.spreaders.filter(
          (one) => one.state === 1 && (!data.mobile || memberByMobile(world, data.mobile)?.memberId === one.memberId),
        )
        if (!waiting.length) refuse(255, '没有待审核的申请')
        // A `failReason` leads to state 3 and is stored with it. Without one the state becomes 2
        // and the stored reason is empty.
        for (const { memberId } of waiting) setState(world, memberId, data.failReason ? 3 : 2, data.failReason)
      },
    },
  },
  accounts: [{ mobile: PROMOTER.mobile, about: 'A promoter with a shop, 25 invited members and their orders' }],
  openings: {
    '/extra/tshou/index/index': { as, stored: () => ({ homeCookieTs: Date.now() }) },
    '/extra/tshou/goods/list': { as, query: 'type=aTo' },
    '/extra/tshou/goods/detail': {
      as,
      query(world) {
        // Product, promoted goods and activity must belong together, so all come from one record.
        // The seed has to offer goods in an activity of type 103, or this throws.
        const { spreaderGoodsId, promotionId, products } = world.spreaderGoods.find((one) => one.promotionType === 103)!
        return `productId=${products[0].productId}&promotionType=103&spreaderGoodsId=${spreaderGoodsId}&promotionId=${promotionId}`
      },
    },
    '/extra/tshou/search/search': { as, stored: () => ({ ts_his_keyword: '苹果~蜂蜜~布鞋' }) },
    '/extra/tshou/mShop/mShop': { as },
    '/extra/tshou/mShop/shareShop': { as: 'guest', query: `u=${PROMOTER.memberId}` },
    '/extra/tshou/commission/commission': { as },
    '/extra/tshou/user/user': { as },
    '/extra/tshou/user/vip': { as, query: 'curvip=3&curNum=25' },
    '/extra/tshou/user/mySub': { as },
    '/extra/tshou/user/order': { as },
    '/extra/tshou/user/promote': { as },
    '/extra/tshou/tsGift/tsGift': {},
    '/extra/tshou/tsGift/giftPay': {},
    '/extra/tshou/comProblem/comCate': {},
    '/extra/tshou/comProblem/comList': { query: 'categoryId=1' },
    '/extra/tshou/comProblem/comDetail': { query: 'problemId=101' },
  },
})
