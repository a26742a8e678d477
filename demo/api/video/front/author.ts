import type * as calls from '@/api/video/front/author'
import type { Answers } from '../../../core'

export default {
  // Who has a shop may go live.
  'GET v3/video/front/video/author/personPage': ({ member }) => ({ roleType: member().storeId ? 2 : 1 }),
} satisfies Answers<typeof calls>
