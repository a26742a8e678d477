/*
 * Lets a shop see, start and delete its renewals. A renewal is made by renew from a grade and a
 * duration, and its paid flag decides both which message follows and whether the row may still be
 * deleted.
 */
import type * as calls from '@/api/seller/seller/renew'
import { expiryOf, renew, renewalRow } from '../../../areas/seller/profile/renewals'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { paged, refuse, say, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/renew/list': (call) => paged(call, shopRows(call, call.world.renewals).map(renewalRow)),
  'GET v3/seller/seller/mobile/renew/getExpireTime': ({ world, seller }) => ({
    storeExpireTime: expiryOf(world, seller()),
  }),
  'POST v3/seller/seller/mobile/renew/delRenew': (call) => {
    const row = shopRow(call, call.world.renewals, 'renewId', call.data.renewId)
    if (row.paid) refuse(255, '已付款的续签记录不能删除')
    // This puts a new array in the world, so code that still holds the previous one does not see
    // the deletion.
    call.world.renewals = call.world.renewals.filter((one) => one !== row)
    return say('删除成功')
  },
  'POST v3/seller/seller/mobile/renew/doRenew': ({ world, seller, data }) => ({
    msg: renew(world, seller(), Number(data.gradeId), Number(data.duration)).paid
      ? '续签成功'
      : '续签申请已提交，请等待付款',
  }),
} satisfies Answers<typeof calls>
