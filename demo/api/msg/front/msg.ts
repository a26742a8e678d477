import type * as calls from '@/api/msg/front/msg'
import type { Notice } from '../../../areas/notice/records'
import type { Answers } from '../../../core'

const CATEGORIES: Record<Notice['tplTypeCode'], string> = {
  system_news: '系统消息',
  order_news: '订单消息',
  assets_news: '资产消息',
  appointment_news: '预约提醒',
  after_sale_news: '售后消息',
}

export default {
  'GET v3/msg/front/msg/msgListNum': ({ world, member }) => {
    const { memberId } = member()
    const unread = world.notices.filter((notice) => notice.memberId === memberId && !notice.msgState)
    return Object.entries(CATEGORIES).map(([tplTypeCode, msgName]) => ({
      tplTypeCode,
      msgName,
      msgNum: unread.filter((notice) => notice.tplTypeCode === tplTypeCode).length,
    }))
  },
} satisfies Answers<typeof calls>
