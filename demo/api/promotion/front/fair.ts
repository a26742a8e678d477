/*
 * Answers the fair calls from the demo world. The two reads take their fairs from fairsOn, while
 * the visit log searches world.fairs directly and raises the stored count.
 */
import type * as calls from '@/api/promotion/front/fair'
import { fairsOn } from '../../../areas/fair/fairs'
import { refuse, sameId, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/fair/today': ({ world }) => {
    const [fair] = fairsOn(world)
    // On a day without a fair, the name still comes from the first one, so world.fairs must not be
    // empty.
    return { fairDay: !!fair, fairName: (fair ?? world.fairs[0]).fairName, fairLunarDateName: '逢三、逢八' }
  },
  'GET v3/promotion/front/fair/getDetail': ({ world, data }) => {
    const held = fairsOn(world, data.clickDate)
    // An unknown name falls back to the first fair held.
    const fair = held.find(({ fairName }) => fairName === data.fairName) ?? held.at(0)
    return {
      fair: fair ? { id: fair.id, fairName: fair.fairName } : null,
      fairNameList: held.map(({ id, fairName, miniAppId }) => ({
        fairName,
        decoId: id,
        miniAppId,
        wxSourceId: miniAppId.replace('wx', 'gh'),
      })),
      lunarDates: [...new Set(world.fairs.flatMap(({ lunarDates }) => lunarDates))],
    }
  },
  'POST v3/promotion/front/fair/saveVisitLog': ({ world, data }) => {
    const fair = world.fairs.find(({ id }) => sameId(id, data.fairId)) ?? refuse(255, '墟日不存在')
    fair.visits++
  },
} satisfies Answers<typeof calls>
