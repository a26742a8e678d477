/*
 * Answers the seller's requests about presales, the activities stored with promotionType 103. The
 * desk built by deskOf supplies the handlers that add, update, publish, delete and invalidate, and
 * it is given read, which checks the submitted fields and shapes them into a Presale. In the other
 * direction, rowOf and the detail answer turn a stored record back into the page's field names,
 * such as presellId for promotionId.
 */
import type * as calls from '@/api/promotion/seller/preSell'
import type { Presale } from '../../../areas/promotion/records'
import { depositOf } from '../../../areas/promotion/stages'
import { goodsListOf, readSkus } from '../../../areas/seller/promotions/goods'
import {
  amountOf,
  deskOf,
  draftOf,
  labelNameOf,
  labelsOf,
  listOf,
  must,
  offeredLabel,
  planRow,
  wholeOf,
} from '../../../areas/seller/promotions/plans'
import { whole, type Answers, type Call, type Fields } from '../../../core'

/**
 * Both amounts are compared with the presale price separately, not as a sum: at a price of 100, a
 * deposit of 30 with an expansion of 80 passes. A missing firstExpand counts as 0.
 */
function readDeposit(entry: Fields) {
  const firstMoney = amountOf(entry.firstMoney, '预售定金')
  const firstExpand = entry.firstExpand ? amountOf(entry.firstExpand, '定金膨胀') : 0
  must(firstMoney <= Number(entry.presellPrice), '预售定金不能大于预售价格')
  must(firstExpand <= Number(entry.presellPrice), '定金膨胀不能大于预售价格')
  return { firstMoney, firstExpand }
}

function read(call: Call): Presale {
  const { world, data } = call
  const draft = draftOf(world, data.presellName, data)
  const skus = readSkus(call, listOf(data.goodsList))
  // Anything but 2 becomes type 1, the only type that stores deposits.
  const type = Number(data.type) === 2 ? 2 : 1
  // Type 2 has no balance period of its own, so both ends fall on endTime. The first check below
  // then holds by itself, and deliverTime is measured from endTime.
  const [remainStartTime, remainEndTime] =
    type === 1 ? [data.remainStartTime, data.remainEndTime] : [draft.endTime, draft.endTime]
  // Together the two checks keep endTime <= remainStartTime <= remainEndTime <= deliverTime; equal
  // times pass.
  must(draft.endTime <= remainStartTime && remainStartTime <= remainEndTime, '尾款时间须在定金时间之后')
  must(data.deliverTime >= remainEndTime, '发货时间须在活动结束之后')
  return {
    ...draft,
    ...skus.named,
    ...{ remainStartTime, remainEndTime },
    promotionType: 103,
    type,
    labelId: offeredLabel(world, 103, data.presellLabelId),
    prices: skus.prices('presellPrice', '预售价格'),
    stocks: skus.stocks('presellStock', '预售库存'),
    deposits: type === 1 ? skus.each(readDeposit) : {},
    buyLimit: wholeOf(data.buyLimit || 0, 0, '限购数量'),
    deliverTime: data.deliverTime,
  }
}

const desk = deskOf(103, 'presellId', read)
const rowOf = (sale: Presale) => ({ ...planRow(sale), presellId: sale.promotionId, presellName: sale.promotionName })

export default {
  'GET v3/promotion/seller/mobile/preSell/list': (call) => desk.list(call, call.data.presellName, rowOf),
  'GET v3/promotion/seller/mobile/preSell/detail': (call) => {
    const sale = desk.one(call)
    // A sale without a label is reported with labelId 0.
    const { type, deliverTime, buyLimit, labelId = 0 } = sale
    return {
      ...rowOf(sale),
      ...{ type, deliverTime, buyLimit },
      buyLimitValue: buyLimit || '不限购',
      presellLabelId: labelId,
      presellLabelName: labelNameOf(call.world, labelId),
      remainStartTime: type === 1 ? sale.remainStartTime : '',
      remainEndTime: type === 1 ? sale.remainEndTime : '',
      goodsList: goodsListOf(call.world, sale, (product) => ({
        presellPrice: sale.prices[product.productId],
        presellStock: sale.stocks?.[product.productId] ?? product.productStock,
        firstMoney: depositOf(sale, product).firstMoney || '',
        firstExpand: depositOf(sale, product).firstExpand || '',
      })),
    }
  },
  'GET v3/promotion/seller/mobile/preSell/labelList': (call) =>
    whole(
      call,
      labelsOf(call.world, 103).map(({ labelId, labelName }) => ({
        presellLabelId: labelId,
        presellLabelName: labelName,
      })),
    ),
  'POST v3/promotion/seller/mobile/preSell/add': desk.add,
  'POST v3/promotion/seller/mobile/preSell/update': desk.update,
  'POST v3/promotion/seller/mobile/preSell/publish': desk.publish,
  'POST v3/promotion/seller/mobile/preSell/del': desk.del,
  'POST v3/promotion/seller/mobile/preSell/invalid': desk.invalid,
} satisfies Answers<typeof calls>
