/*
 * Turns an order into the four rows of its settlement timeline and holds the fixed data of the two
 * reviews. `useSettlement` builds its forms from `REVIEWS`, reads the reviewed person's id from
 * the order field named by `target`, and uses `message` to check a form before sending it.
 */
import type { LyOrder, Opinion } from '@/api/zozorazor/deals'
import { fmtDay, lyOrderState } from '../shared/texts'

export function stepsOf({ payTime, orderStatus, disputeDeadline, settleTime }: LyOrder) {
  // Compared by rank, so later states keep these steps done: COMPLETED is 8 and MET is 6.
  // `current` below needs equality, so it is off again once the order has moved on.
  const met = orderStatus >= lyOrderState.MET
  return [
    { name: '支付托管', desc: payTime ? '资金已托管' : '待支付', done: !!payTime },
    { name: '见面确认', desc: met ? '双方已确认到场' : '待双方确认', done: met },
    { name: '争议期', desc: disputeDeadline ? `至 ${fmtDay(disputeDeadline)}` : '确认到场后开启', done: met },
    {
      name: '结算打款',
      desc: settleTime ? '已结算至红娘' : '待结算',
      done: !!settleTime,
      current: orderStatus === lyOrderState.MET,
    },
  ]
}

const chips = (...labels: string[]) => labels.map((label) => ({ value: label, label }))

/** The two reviews of an order, in the order in which they are checked and submitted. */
export const REVIEWS = [
  {
    targetType: 1,
    target: 'mmId',
    title: '评价红娘',
    intro: '评价将计入红娘信用分与服务排序，请客观评价。匿名评价不展示您的昵称。',
    labels: { score: '综合评分', tags: '评价标签', content: '评价内容' },
    placeholder: '说说红娘的服务：沟通是否及时、撮合是否精准、见面安排是否妥当…',
    words: ['很不满意', '不满意', '一般', '满意', '非常满意'],
    tags: chips('沟通及时', '撮合精准', '安排周到', '耐心专业', '响应较慢', '信息不实'),
    anonymous: 0,
    message: ({ content }: Opinion) => !content && '请填写红娘评价内容',
  },
  {
    targetType: 2,
    target: 'peerId',
    title: '评价对方（仅彼此可见）',
    intro: '对撮合对象的印象仅双方可见，不计入公开信用分。',
    labels: { score: '印象评分', tags: '印象标签', content: '补充说明（选填）' },
    placeholder: '见面感受、对方与资料是否相符等，仅双方可见',
    words: ['很差', '较差', '一般', '不错', '很好'],
    tags: chips('真诚', '有礼貌', '守时', '与资料相符', '话不投机', '与资料不符'),
    anonymous: 1,
    // Text or a single tag is enough here, while the first review insists on text.
    message: ({ content, tags }: Opinion) => !content && !tags.length && '请至少选择一个印象标签',
  },
] as const
