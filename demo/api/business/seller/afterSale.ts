/*
 * Answers the seller's after-sale requests: listing cases, reading one, deciding on it and signing
 * the bank's password page for it. The handlers take their cases through shopCase or shopCases,
 * and those that act on a case go through caseIn, which ends the call unless the case is in a
 * state that fits the step. The decision itself is left to shopAgrees, shopRefuses or
 * shopReceives, which get the call's world and the case.
 */
import type * as calls from '@/api/business/seller/afterSale'
import { shopAgrees, shopReceives, shopRefuses } from '../../../areas/afterSale/steps'
import { signForBank, TRADE_PASSWORD } from '../../../areas/bank/bank'
import { equals, holds, shopCase, shopCases } from '../../../areas/seller/orders/own'
import { sellerCase } from '../../../areas/seller/orders/views'
import { shopRow } from '../../../areas/shop/own'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

/**
 * Guards against acting on a case that has moved on since the page was loaded. refuse ends the
 * call, so callers can use the result without a check.
 */
function caseIn(call: Call, ...states: number[]) {
  const one = shopCase(call)
  return states.includes(one.state) ? one : refuse(255, '该售后已处理，请刷新后查看')
}

function returnAddress(call: Call) {
  // A missing or empty id ends the call here, before the address rows are searched.
  const id = call.data.storeAddressId || refuse(255, '请选择退货地址')
  const { contactName, telphone, areaInfo, address } = shopRow(call, call.world.sellerAddresses, 'addressId', id)
  return { contactName, telphone, areaInfo, address }
}

export default {
  'GET v3/business/seller/mobile/after/sale/list': (call) => {
    const { data } = call
    // Filters run on the finished rows because they compare fields of the seller's view. Without
    // startTime the bound is an empty string, which no text sorts before; without endTime the
    // upper bound is skipped. Both bounds are inclusive text comparisons.
    const rows = shopCases(call)
      .map((one) => sellerCase(call.world, one))
      .filter(
        (row) =>
          equals(data.returnType, row.returnType) &&
          equals(data.state, row.state) &&
          equals(data.giftOrderType, row.giftOrderType!) &&
          holds(data.orderSn, row.orderSn) &&
          holds(data.afsSn, row.afsSn) &&
          holds(data.memberName, row.memberName) &&
          holds(data.goodsNameOrOrderSn, row.goodsName, row.orderSn) &&
          row.applyTime! >= (data.startTime ?? '') &&
          (!data.endTime || row.applyTime! <= data.endTime),
      )
    return paged(call, rows)
  },
  'GET v3/business/seller/mobile/after/sale/detail': (call) => sellerCase(call.world, shopCase(call)),
  'POST v3/business/seller/mobile/after/sale/audit': (call) => {
    // A case in state 101 can be agreed to only with a return address, while one in state 100 is
    // agreed to without any.
    const one = caseIn(call, 100, 101)
    // The flag arrives as text, and only 'true' agrees: a missing flag refuses the case.
    if (call.data.isPass !== 'true') shopRefuses(call.world, one, call.data.remark ?? '')
    else shopAgrees(call.world, one, one.state === 101 ? returnAddress(call) : undefined)
    return say('处理成功')
  },
  'POST v3/business/seller/mobile/after/sale/confirmReceive': (call) => {
    const one = caseIn(call, 102)
    // The reverse of the audit: only 'false' refuses, so a missing flag counts as goods received.
    if (call.data.isPass === 'false') shopRefuses(call.world, one, call.data.remark ?? '')
    else shopReceives(call.world, one)
    return say('处理成功')
  },
  'POST v3/business/seller/mobile/after/sale/getTradePassSign': (call) => {
    const { afsSn } = caseIn(call, 305, 306)
    const { trxCode, pageRetUrl } = call.data
    // The code is compared before anything is signed, so a wrong one never reaches signForBank.
    if (trxCode !== TRADE_PASSWORD) refuse(255, '交易码不正确')
    return signForBank({ trxCode, pageRetUrl, title: `校验交易密码，退款编号${afsSn}`, subject: { afsSn } })
  },
} satisfies Answers<typeof calls>
