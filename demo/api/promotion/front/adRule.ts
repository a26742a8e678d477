import type * as calls from '@/api/promotion/front/adRule'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/adRule/global': () => ({
    title: '墟日活动规则',
    content:
      '<p>1. 墟日按农历排定，日历上标出的日子都有墟。</p><p>2. 墟日当天关注网店，即可参加该店的探店红包。</p><p>3. 红包只能在发放的网店使用，过期作废。</p>',
    visible: true,
  }),
} satisfies Answers<typeof calls>
