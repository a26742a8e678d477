import type * as calls from '@/api/integral/front/mall'
import { pointsCatalogue, pointsLabels } from '../../../areas/points/points'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/integral/front/integral/mall/list': ({ world }) => ({ list: pointsLabels(world) }),
  'GET v3/integral/front/integral/mall/recommendList': (call) => paged(call, pointsCatalogue(call.world)),
} satisfies Answers<typeof calls>
