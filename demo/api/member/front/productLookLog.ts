import type * as calls from '@/api/member/front/productLookLog'
import { keptGoods } from '../../../areas/collection/rows'
import { productOf } from '../../../areas/goods/find'
import { ids, paged, sameId, say, timeText, type Answers } from '../../../core'

export default {
  'POST v3/member/front/productLookLog/add': ({ world, data, guest }) => {
    const own = guest()
    const found = productOf(world, data.productId)
    // Logs that a member opens a goods page, not that the member leaves it (`visitType` 2). Guests have no history.
    if (!own || !found || Number(data.visitType ?? 1) !== 1) return
    const { productId } = found.product
    own.lookLogs = [
      { logId: world.newId(), productId, createTime: timeText() },
      ...own.lookLogs.filter((log) => log.productId !== productId),
    ]
  },
  // A page contains a fixed number of goods, so a day may continue on the next page.
  'GET v3/member/front/productLookLog/list': (call) => {
    const rows = call
      .member()
      .lookLogs.flatMap(({ logId, productId, createTime }) =>
        keptGoods(call, productId).map((goods) => ({ ...goods, logId, time: createTime.slice(0, 10) })),
      )
    const { list, pagination } = paged(call, rows)
    const days = [...new Set(list.map(({ time }) => time))]
    return {
      list: days.map((time) => ({ time, productLookLogInfoList: list.filter((row) => row.time === time) })),
      pagination,
    }
  },
  'POST v3/member/front/productLookLog/del': ({ data, member }) => {
    const own = member()
    own.lookLogs = own.lookLogs.filter(({ logId }) => !ids(data.logIds).some((id) => sameId(id, logId)))
    return say('删除成功')
  },
  'GET v3/member/front/productLookLog/empty': ({ member }) => {
    member().lookLogs = []
    return say('已清空')
  },
} satisfies Answers<typeof calls>
