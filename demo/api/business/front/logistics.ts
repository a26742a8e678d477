import type * as calls from '@/api/business/front/logistics'
import { ownOrders } from '../../../areas/order/own'
import { refuse, sameId, timeText, whole, type Answers } from '../../../core'

const HOUR = 3_600_000
const WAY = ['快件正在派送给商家', '快件已到达县级分拨中心', '村邮站已揽收']

export default {
  // An order in after-sale has one case, which goes by the order's own number.
  'GET v3/business/front/logistics/afs/getTrace': (call) => {
    const order =
      ownOrders(call).find((one) => one.orderState === 60 && sameId(one.orderSn, call.data.afsSn)) ??
      refuse(255, '售后单不存在')
    return {
      expressName: '邮政快递',
      expressNumber: `YZ${order.orderSn.slice(-10)}`,
      goodsImage: order.lines[0].productImage,
      routeList: whole(
        call,
        WAY.map((remark, at) => ({ remark, acceptTime: timeText(Date.now() - (1 + at * 9) * HOUR) })),
      ),
    }
  },
} satisfies Answers<typeof calls>
