/*
 * Ships a shop's orders and serves the default sender address and the route of an after-sale case.
 * The order or case comes from shopOrder or shopCase, and the work on it is done by deliver or
 * caseTrace.
 */
import type * as calls from '@/api/business/seller/logistics'
import { caseTrace } from '../../../areas/afterSale/views'
import { deliver } from '../../../areas/seller/orders/deliver'
import { shopCase, shopOrder } from '../../../areas/seller/orders/own'
import { shopRows } from '../../../areas/shop/own'
import { say, whole, type Answers } from '../../../core'

export default {
  'POST v3/business/seller/mobile/logistics/deliver': (call) => {
    // A number from deliver is passed back to the app. Without one the answer is just a message,
    // whose text depends on deliverMold.
    const logisticsOrderNo = deliver(call.world, shopOrder(call), call.data)
    return logisticsOrderNo ? { logisticsOrderNo } : say(call.data.deliverMold ? '核销成功' : '发货成功')
  },
  'GET v3/business/seller/mobile/logistics/deliverHis': (call) => {
    const home = shopRows(call, call.world.sellerAddresses).find(({ type, isDefault }) => type === 1 && isDefault)
    if (!home) return null
    // Codes are sent as text. The fallback to '' keeps an absent area or town code from becoming
    // the text 'undefined'.
    return {
      name: home.contactName,
      telPhone: home.telphone,
      addressAll: home.areaInfo,
      detailAddress: home.address,
      provinceCode: String(home.provinceCode),
      cityCode: String(home.cityCode),
      districtCode: String(home.areaCode || ''),
      townCode: String(home.townCode || ''),
    }
  },
  'GET v3/business/seller/mobile/logistics/afs/getTrace': (call) => {
    const trace = caseTrace(call.world, shopCase(call))
    return { ...trace, routeList: whole(call, trace.routeList) }
  },
} satisfies Answers<typeof calls>
