import type * as calls from '@/api/promotion/front/fair'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/fair/today': () => ({ fairDay: false, fairName: '古市', fairLunarDateName: '逢三、逢八' }),
} satisfies Answers<typeof calls>
