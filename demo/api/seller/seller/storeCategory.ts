import type * as calls from '@/api/seller/seller/storeCategory'
import { shopRows } from '../../../areas/shop/own'
import { whole, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/storeCategory/list': (call) => {
    const rows = shopRows(call, call.world.storeCategories)
      .filter(({ isShow }) => !call.data.isShow || isShow === Number(call.data.isShow))
      .sort((a, b) => a.innerLabelSort - b.innerLabelSort)
    const below = (id: number) => rows.filter((row) => row.parentInnerLabelId === id)
    return whole(
      call,
      below(0).map((row) => ({ ...row, children: below(row.innerLabelId) })),
    )
  },
} satisfies Answers<typeof calls>
