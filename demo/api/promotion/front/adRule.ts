/*
 * Returns the fixed rule texts for the fair days and the red packet activity. The first is always
 * HTML; the format of the second depends on the request.
 */
import type * as calls from '@/api/promotion/front/adRule'
import type { Answers } from '../../../core'

/**
 * Holds the rules without numbers because both formats add them from the position: the first rule
 * gets "1.".
 */
const RULES = [
  '完整看完网店的探店视频，即可参与该店的红包活动，每人每场限一次。',
  '参与人数满后自动开奖，红包直接发到您的探店红包钱包。',
  '红包仅限在发放的网店使用，过期自动作废。',
]

export default {
  'GET v3/promotion/front/adRule/global': () => ({
    title: '墟日活动规则',
    content:
      '<p>1. 墟日按农历排定，日历上标出的日子都有墟。</p><p>2. 墟日当天关注网店，即可参加该店的探店红包。</p><p>3. 红包只能在发放的网店使用，过期作废。</p>',
    visible: true,
  }),
  // With a `fairId` the rules are plain text, else HTML. The app must show both.
  'GET v3/promotion/front/adRule/fair': ({ data }) => ({
    title: '趁墟抢红包活动规则',
    content: data.fairId
      ? RULES.map((rule, at) => `${at + 1}. ${rule}`).join('\n')
      : RULES.map((rule, at) => `<p><b>${at + 1}.</b> ${rule}</p>`).join(''),
    visible: true,
    autoPopup: !!data.miniAppId,
  }),
} satisfies Answers<typeof calls>
