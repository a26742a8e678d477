import type * as calls from '@/api/video/front/video'
import type { Answers } from '../../../core'

export default {
  // Clicks are counted for the works' owners, who have no page to see them here.
  'POST v3/video/front/video/updateGoodsClickNum': () => null,
} satisfies Answers<typeof calls>
