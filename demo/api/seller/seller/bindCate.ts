import type * as calls from '@/api/seller/seller/bindCate'
import { checkDocuments } from '../../../areas/seller/settlement/applications'
import { aptitudesFor } from '../../../areas/seller/settlement/lists'
import { ids, refuse, timeText, type Answers } from '../../../core'

export default {
  'POST v3/seller/seller/mobile/bindCate/getAptitudeList': ({ world, data }) =>
    aptitudesFor(world, ids(data.categoryId3s)),
  'POST v3/seller/seller/mobile/bindCate/apply': ({ world, data, seller }) => {
    const { storeId, webStoreType } = seller()
    if (!data.goodsCateIds && webStoreType !== 3) refuse(255, '请选择经营类目')
    checkDocuments(world, data.goodsCateIds, data.bindInfoList)
    const waiting = { state: 1, createTime: timeText(), auditTime: '', refuseReason: '' } as const
    world.cateApplications.unshift({ ...data, ...waiting, bindMark: world.newSn(), storeId })
  },
} satisfies Answers<typeof calls>
