/*
 * Lets a member ask for a refund or return, follow it and send goods back. The apply routes find
 * the order line with `ownLine`, price the wished pieces with `refundable`, and `submit` hands the
 * same kind of wishes to `openCases`. Routes for an existing case start from `ownCase` or
 * `ownCases` and pass the result to a step or to `caseRecord`. Amounts are added up in cents and
 * turned into yuan only in the answers.
 */
import type * as calls from '@/api/business/front/afterSale'
import { casesOf, isOpen, piecesLeft, refundable } from '../../../areas/afterSale/money'
import { ownCase, ownCases, ownLine } from '../../../areas/afterSale/own'
import { intervene, mustBeOpenTo, openCases, sendBack, withdraw } from '../../../areas/afterSale/steps'
import { caseRecord } from '../../../areas/afterSale/views'
import { carriers } from '../../../areas/logistics/carriers'
import type { Order, OrderLine } from '../../../areas/order/records'
import { cents, ids, paged, refuse, sameId, say, whole, yuan, type Answers, type Call } from '../../../core'

/** Returns an order line with the number of pieces that can still be refunded. */
function lineRow({ world, member }: Call, order: Order, line: OrderLine) {
  const { orderProductId, productId, goodsId, goodsName, productImage, specValues } = line
  // The money shown is the share of the paid amount for the pieces left. For a line of 3 pieces
  // paid with 10.00 and 2 pieces left, it is round(1000 × 2 / 3) = 667 cents, so 6.67.
  const productNum = piecesLeft(world, line)
  // A member who did not pay, such as the receiver of a gift, gets an amount of 0 and a flag that
  // hides it.
  const isPayer = order.memberId === member().memberId
  return {
    orderSn: order.orderSn,
    orderProductId,
    productId,
    goodsId,
    goodsName,
    productImage,
    specValues,
    productNum,
    moneyAmount: yuan(isPayer ? Math.round((cents(line.paidAmount) * productNum) / line.productNum) : 0),
    isCashback: Number(!!order.cashbackPaid),
    isShowMoneyAmount: Number(isPayer),
  }
}

/**
 * `mustBeOpenTo` comes before the row is built, so a line that may not be claimed ends in a
 * refusal and not in a row.
 */
function askedLine(call: Call) {
  const { order, line } = ownLine(call)
  mustBeOpenTo(call.world, order, line)
  return lineRow(call, order, line)
}

/**
 * Turns pairs of line id and piece count into wishes. The order is taken from the first wish,
 * which exists because an empty list is refused first.
 */
function wishesOf(call: Call, asked: [orderProductId: unknown, pieces: unknown][]) {
  if (!call.data.orderSn || !asked.length) refuse(255, '请选择售后商品')
  const wishes = asked.map(([id, pieces]) => ({ ...ownLine(call, id), pieces: Number(pieces) }))
  return { order: wishes[0].order, wishes }
}

const detail = (call: Call) => {
  const record = caseRecord(call.world, ownCase(call))
  // The address is shown only to the member who received the order as a gift.
  return { ...record, showAddress: Number(record.giftMemberId === call.member().memberId) }
}

export default {
  'GET v3/business/front/after/sale/apply/applyInfo': (call) => ({ orderProduct: askedLine(call) }),
  'GET v3/business/front/after/sale/apply/getOrderProductDetail': askedLine,
  'GET v3/business/front/after/sale/apply/getOrderProductList': (call) => {
    const { world } = call
    const { order, line } = ownLine(call)
    // Other lines can join the same request if they are no gifts, have pieces left and have no
    // open case. The line that was asked about is left out here because it goes first in the
    // answer.
    const others = order.lines.filter(
      (one) => one !== line && !one.isGift && piecesLeft(world, one) && !casesOf(world, one).some(isOpen),
    )
    return whole(call, [askedLine(call), ...others.map((one) => lineRow(call, order, one))])
  },
  'GET v3/business/front/after/sale/apply/countReturnMoney': (call) => {
    const asked = ids(call.data.orderProductInfos).map((info) => info.split('-') as [string, string])
    const { order, wishes } = wishesOf(call, asked)
    const parts = refundable(call.world, order, wishes)
    const isPayer = order.memberId === call.member().memberId
    // Lists the names of the discounts that were used. Missing and zero amounts drop out, and
    // either kind of voucher gives the same single name.
    const used = Object.entries({
      墟券: order.platformVoucherAmount || order.storeVoucherAmount,
      积分: order.integralCashAmount,
      红包: order.lotteryAmount,
      墟币: order.platformCoinAmount,
    }).flatMap(([name, amount]) => (amount ? [name] : []))
    // Adds one field over the parts of all wishes. Money fields are in cents: 1250 becomes 12.50
    // in the answer.
    const sum = (field: 'most' | 'freight' | 'cashback' | 'pieces') => parts.reduce((all, one) => all + one[field], 0)
    return {
      maxReturnMoney: yuan(sum('most')),
      number: sum('pieces'),
      containsFee: sum('freight') > 0,
      returnExpressFee: yuan(sum('freight')),
      refundDesc: isPayer && used.length ? `按实付金额退款，${used.join('、')}抵扣的部分不退回` : '',
      orderCashbackAmount: sum('cashback') / 100,
      returnBalanceAmount: '0.00',
      orderAmount: yuan(sum('most') + sum('cashback')),
    }
  },
  'GET v3/business/front/after/sale/apply/getReturnMoney': (call) => {
    const { order, line } = ownLine(call)
    // There is one wish, so the first part is the whole result. Dividing by 100 gives a number
    // here, not a text as in `countReturnMoney`.
    return refundable(call.world, order, [{ line, pieces: Number(call.data.applyNum) }])[0].most / 100
  },
  'POST v3/business/front/after/sale/apply/submit': (call) => {
    const { afsType, applyReasonContent, afsDescription, applyImage, productList = [], finalReturnAmount } = call.data
    const { order, wishes } = wishesOf(
      call,
      productList.map(({ orderProductId, afsNum }) => [orderProductId, afsNum]),
    )
    openCases(call.world, order, wishes, {
      afsType,
      applyReasonContent,
      afsDescription,
      applyImageList: ids(applyImage),
      amount: finalReturnAmount ?? 0,
    })
    return say('申请已提交')
  },
  'GET v3/business/front/after/sale/apply/platformIntervention': (call) => intervene(call.world, ownCase(call)),
  'GET v3/business/front/after/sale/list': (call) => {
    const { returnType, giftOrderType } = call.data
    const rows = ownCases(call)
      .map((one) => caseRecord(call.world, one))
      .filter((row) => sameId(row.returnType, returnType) && sameId(row.giftOrderType, giftOrderType))
    // `reverse` changes its array in place, which is harmless because `filter` has just made a new
    // one.
    return paged(call, rows.reverse())
  },
  'GET v3/business/front/after/sale/detail': detail,
  'GET v1/front/member/afterSale/replacementDetail': detail,
  'POST v3/business/front/after/sale/cancelReturn': (call) => withdraw(call.world, ownCase(call)),
  'POST v3/business/front/after/sale/deliverGoods': (call) => {
    const { expressId, logisticsNumber } = call.data
    const carrier = carriers.find((one) => sameId(one.expressId, expressId)) ?? refuse(255, '请选择物流公司')
    // A missing number is treated as empty text and fails the pattern, which wants 1 to 20 letters
    // or digits.
    if (!/^[a-z\d]{1,20}$/i.test(logisticsNumber ?? '')) refuse(255, '物流单号不正确')
    sendBack(call.world, ownCase(call), carrier.expressName, logisticsNumber)
    return say('提交成功')
  },
} satisfies Answers<typeof calls>
