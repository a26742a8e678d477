import type * as calls from '@/api/system/front/store'
import { sameId, whole, type Answers } from '../../../core'

export default {
  'GET v3/system/front/store/headlines/index': (call) => {
    const shown = call.world.storeHeadlines
      .filter((row) => sameId(row.storeId, call.data.storeId) && row.state === 1 && row.auditState === 3)
      .sort((a, b) => a.sort - b.sort)
    return whole(call, shown).map((row) => ({ ...row, imgPathUrl: row.imgPath }))
  },
} satisfies Answers<typeof calls>
