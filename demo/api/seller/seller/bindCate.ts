/*
 * Lets a shop apply for goods categories and follow its applications. An application is stored in
 * cateApplications with state 1 and a new bindMark, by which the detail route finds it again. Both
 * reading routes resolve the stored category ids through boundCates instead of sending them as
 * they are.
 */
import type * as calls from '@/api/seller/seller/bindCate'
import { checkDocuments } from '../../../areas/seller/settlement/applications'
import { aptitudesFor } from '../../../areas/seller/settlement/lists'
import { boundAptitudes, boundCates } from '../../../areas/seller/settlement/profile'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { ids, paged, refuse, timeText, type Answers } from '../../../core'

const STATES = { 1: '待审核', 2: '审核通过', 3: '审核未通过' }

export default {
  'POST v3/seller/seller/mobile/bindCate/getAptitudeList': ({ world, data }) =>
    aptitudesFor(world, ids(data.categoryId3s)),
  'POST v3/seller/seller/mobile/bindCate/apply': ({ world, data, seller }) => {
    const { storeId, webStoreType } = seller()
    // A shop of type 3 may apply without categories; for other types a missing goodsCateIds is
    // refused.
    if (!data.goodsCateIds && webStoreType !== 3) refuse(255, '请选择经营类目')
    // Runs before the row is stored, so a refusal here leaves no application behind.
    checkDocuments(world, data.goodsCateIds, data.bindInfoList)
    // These values are spread after the sent data, so a state or createTime in the call cannot
    // replace them.
    const waiting = { state: 1, createTime: timeText(), auditTime: '', refuseReason: '' } as const
    world.cateApplications.unshift({ ...data, ...waiting, bindMark: world.newSn(), storeId })
  },
  'GET v3/seller/seller/mobile/bindCate/list': (call) =>
    paged(
      call,
      shopRows(call, call.world.cateApplications).map(({ bindInfoList: _, goodsCateIds, ...row }) => ({
        ...row,
        goodsCateName: boundCates(call.world, goodsCateIds)
          .map(({ goodsCateName }) => goodsCateName)
          .join('，'),
      })),
    ),
  'GET v3/seller/seller/bindCate/getOneDetailList': (call) => {
    // The two raw fields are taken out of row and come back resolved, as auditCateList and
    // storeBindAptitudeList.
    const { goodsCateIds, bindInfoList, ...row } = shopRow(
      call,
      call.world.cateApplications,
      'bindMark',
      call.data.bindMark,
    )
    return {
      ...row,
      stateValue: STATES[row.state],
      auditCateList: boundCates(call.world, goodsCateIds),
      storeBindAptitudeList: boundAptitudes(bindInfoList),
    }
  },
} satisfies Answers<typeof calls>
