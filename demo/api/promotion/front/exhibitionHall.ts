/*
 * Serves the showroom pages: banners, rule text, areas and goods. Each call passes the whole
 * request to the showroom functions, which find the data; the code here just shapes the reply,
 * with the goods paged.
 */
import type * as calls from '@/api/promotion/front/exhibitionHall'
import { showroomAreas, showroomGoods, showroomOf } from '../../../areas/region/showroom'
import { paged, whole, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/exhibitionHall/banner': (call) =>
    whole(
      call,
      showroomOf(call).banners.map((bannerImagePath) => ({ bannerImagePath })),
    ),
  'GET v3/promotion/front/exhibitionHall/cmsInfo': (call) => ({ ruleDesc: showroomOf(call).ruleDesc }),
  'GET v3/promotion/front/exhibitionHallRegion/query': (call) => whole(call, showroomAreas(call)),
  'GET v3/promotion/front/exhibitionHallRegion/goodsList': (call) => paged(call, showroomGoods(call)),
} satisfies Answers<typeof calls>
