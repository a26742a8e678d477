import type * as calls from '@/api/promotion/front/share'
import type { Answers } from '../../../core'

export default {
  // The address to draw has gone to the poster service with the job; here every poster looks the same.
  'GET v3/promotion/front/promotion/share/getSharePosterOSSurl': () => ({
    fileUrl: '/img/poster/red-envelope-red.svg?text=送你一份心意&small=打开看看吧',
  }),
} satisfies Answers<typeof calls>
