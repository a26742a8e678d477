/*
 * Covers a member's way from applicant to promoter, and the posters used to share goods and invite
 * others. Applying, ordering the gift bag and paying for it all pass through candidate, which
 * turns existing promoters away, while the invitation poster needs an existing promoter. Ordering
 * opens a payment in the world, and a separate route pays through doPay.
 */
import type * as calls from '@/api/spreader/front/spreader'
import { memberOf } from '../../../areas/account/find'
import { wanted } from '../../../areas/goods/asked'
import { priceNow } from '../../../areas/goods/goods'
import { doPay, openPayment } from '../../../areas/payment/payment'
import { earningsOf, figuresOf } from '../../../areas/promoter/commission'
import { promotedLink, promotedOf } from '../../../areas/promoter/goods'
import {
  applicationOf,
  gradeOf,
  GRADES,
  invitedBy,
  progressOf,
  promoterOf,
  setState,
} from '../../../areas/promoter/promoters'
import { drawPoster } from '../../../codes'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

const STATES = { 1: '审核中', 2: '审核通过', 3: '审核未通过' }
/**
 * The progress type under which the gift bag can be ordered. addSpreader has no condition that
 * fits this type, so it refuses, and the gift bag takes its place.
 */
const GIFT_BAG = 4

/**
 * Returns the calling member, or refuses if that member is a promoter already. It runs again on
 * payment, so a member who became a promoter after ordering can no longer pay here.
 */
function candidate({ world, member }: Pick<Call, 'world' | 'member'>) {
  const own = member()
  return promoterOf(world, own.memberId) ? refuse(255, '您已经是推手了') : own
}

export default {
  'GET v3/spreader/front/spreader/getInfo': ({ world, member }) => {
    const { memberId, memberAvatar, memberName, memberNickName } = member()
    // Without an application the empty object leaves state undefined; isSpreader is then false,
    // and stateValue and failReason are undefined too.
    const { state, failReason } = applicationOf(world, memberId) ?? {}
    const inviteNum = invitedBy(world, memberId).length
    // The grade depends on nothing but the number of invited members.
    const { gradeId, gradeName } = gradeOf(inviteNum)
    return {
      isSpreader: state === 2,
      state,
      stateValue: state && STATES[state],
      failReason,
      ...progressOf(world, memberId),
      ...figuresOf(earningsOf(world, memberId)),
      gradeId,
      gradeName,
      inviteNum,
      servicePhone: world.settings.basic_site_phone,
      memberAvatar,
      memberName,
      memberNickName,
    }
  },
  'POST v3/spreader/front/spreader/addSpreader': (call) => {
    const { memberId } = candidate(call)
    // State 1 is an application still waiting. One that was turned down has state 3 and passes, so
    // the member may apply again.
    if (applicationOf(call.world, memberId)?.state === 1) refuse(255, '申请正在审核中')
    const { type, buyAmount, minAmount, buyNum, minNum } = progressOf(call.world, memberId)
    // Type 1 sets no condition, type 2 compares the amount bought and type 3 the number. The
    // minimum itself is enough: for type 2 with a minAmount of 100, a buyAmount of 99.5 is refused
    // and 100 is accepted. Other types are refused.
    const may = type === 1 || (type === 2 && buyAmount >= minAmount) || (type === 3 && buyNum >= minNum)
    if (!may) refuse(255, '还没有达到申请条件')
    setState(call.world, memberId, 1)
    return say('申请已提交，请等待审核')
  },
  'GET v3/spreader/front/spreader/gradeList': (call) => paged(call, GRADES),
  'GET v3/spreader/front/spreader/share/sharePosters': (call) => {
    const { world, data } = call
    const { goods, product } = wanted(call)
    const promoted = promotedOf(world, data.spreaderGoodsId) ?? refuse(255, '该商品已不参与推广')
    // Added only if isJinGang was sent. The text starts with &, so it relies on promotedLink
    // returning a link that has a query part already.
    const chain = data.isJinGang ? `&isJinGang=1&zhuangTiIds=${data.zhuangTiIds}&navigationId=${data.navigationId}` : ''
    return drawPoster(call, {
      picture: product.productImage,
      title: goods.goodsName,
      highlight: `¥${priceNow(world, product, Number(data.promotionId)).toFixed(2)}`,
      link: promotedLink(call, promoted, product) + chain,
    })
  },
  'GET v3/spreader/front/spreader/share/spreaderInvitePosters': (call) => {
    // The id goes into the link in base64, so for member 12 the parameter u is 'MTI='.
    const { memberId } = promoterOf(call.world, call.data.memberId) ?? refuse(269, '您还不是推手')
    return drawPoster(call, {
      picture: '/img/goods/handshake-single-peach.svg',
      title: `${memberOf(call.world, memberId).memberNickName}邀请你一起做推手`,
      highlight: '有钱一起赚',
      link: `/user_middle/public/register?isTuiShou=1&u=${btoa(String(memberId))}`,
    })
  },
  'POST v3/spreader/front/spreader/pay/buyGiftBag': (call) => {
    const { world } = call
    const { memberId, balance } = candidate(call)
    if (progressOf(world, memberId).type !== GIFT_BAG) refuse(255, '推手礼包暂未开售')
    const amount = Number(world.settings.spreader_gift_bag_amount)
    // An unpaid order of this member is used again, so asking twice gives the same paySn and no
    // second payment. Its amount stays as it was when opened, even if the setting has changed
    // since.
    const payment =
      world.payments.find((one) => one.purpose === 'gift-bag' && one.memberId === memberId && !one.paid) ??
      openPayment(world, [], { memberId, amount, purpose: 'gift-bag', title: '购买推手礼包' })
    return { paySn: payment.paySn, needPay: payment.amount.toFixed(2), balanceAvailable: balance.toFixed(2) }
  },
  'POST v3/spreader/front/spreader/pay/doPay': (call) => doPay(call, candidate(call)) ?? null,
} satisfies Answers<typeof calls>
