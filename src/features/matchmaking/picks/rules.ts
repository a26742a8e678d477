/*
 * Prepares match data for display: score bars, person texts with fallbacks for empty fields, and
 * the three matchmaking modes. It also reads back the match stored by the previous page and turns
 * an item ID into request parameters.
 */
import type { MatchItem, ScoreDetail } from '@/api/zozorazor/records'
import { LOGO, malformed } from '../shared/client'
import { stored } from '../shared/stored'
import { dotted } from '../shared/texts'

/**
 * A score of 15 with weight 20 gives 75. Results are clamped to 0–100, and a zero or missing
 * weight gives 0 instead of a division by zero.
 */
export const barLength = ({ weight, weightedScore = 0 }: ScoreDetail) =>
  weight ? Math.min(100, Math.max(0, Math.round((100 * weightedScore) / weight))) : 0

export const textsOf = (item: MatchItem) => ({
  name: item.nickname || '匿名用户',
  src: item.avatarUrl || LOGO,
  where: dotted(item.age && `${item.age} 岁`, item.regionName || '区域待完善'),
  education: item.educationDesc || '学历未填',
  job: item.job || '职业未填',
})

/** Returns the match (匹配项) that the previous page stored, if it is the requested one. */
export function storedItem(itemId?: string) {
  const item = stored.matchItem.get()
  return String(item?.itemId) === itemId ? item : undefined
}

/**
 * An empty or missing ID goes to `malformed`, so no `{ itemId: '' }` is built.
 */
export const ofItem = (itemId = '') => (itemId ? { itemId } : malformed('缺少匹配项参数'))

// prettier-ignore
export const MODES = [
  { value: 'self', sign: 'chat-o', name: '自助牵线', tag: '免费', desc: '双方互选同意后，平台交换已验证的脱敏联系方式，自行沟通。', points: ['无需付费', '实名要求以平台规则为准', '互选后开放微信/手机'], action: '确认互选，交换联系方式' },
  { value: 'mm', sign: 'friends-o', name: '委托红娘', tag: '推荐', desc: '由平台认证红娘深度撮合：需求沟通、约见安排、见面陪同与履约保障。', points: ['资金托管', '见面确认双向核验', '不满意可发起争议'], price: '按红娘报价，平台托管', action: '发布需求，等待红娘报价' },
  { value: 'store', sign: 'shop-o', name: '线下门店', tag: '可选', desc: '前往合作商户门店，现场红娘一对一沟通，适合不习惯线上沟通的用户。', points: ['门店现场服务', '需提前预约', '服务费门店内结清'], action: '查看合作门店' },
]
