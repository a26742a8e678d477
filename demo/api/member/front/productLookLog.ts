import type * as calls from '@/api/member/front/productLookLog'
import { productOf } from '../../../areas/goods/find'
import { timeText, type Answers } from '../../../core'

export default {
  'POST v3/member/front/productLookLog/add': ({ world, data, guest }) => {
    const own = guest()
    const found = productOf(world, data.productId)
    // Only entering counts; guests keep no history.
    if (!own || !found || Number(data.visitType) !== 1) return
    const { productId } = found.product
    own.lookLogs = [{ productId, createTime: timeText() }, ...own.lookLogs.filter((log) => log.productId !== productId)]
  },
} satisfies Answers<typeof calls>
