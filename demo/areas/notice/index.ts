/*
 * Turns order and after-sale events into notices for members, and offers a hook that sends one by
 * hand. The handlers choose the recipient, text and link, then call `notify`, which drops the
 * notice if the member has muted its template. That template is found by `tplName`, so the titles
 * here must match those in `TEMPLATES` exactly.
 */
import { defineArea } from '../../area'
import { refuse } from '../../core'
import type { World } from '../../world'
import type { AfterSale } from '../afterSale/records'
import { orderOfCase } from '../afterSale/steps'
import { memberByMobile } from '../login/signIn'
import type { Order } from '../order/records'
import { notify } from './notify'
import { makeNotices } from './seed'
import { TYPES } from './templates'

/**
 * The first call fixes title and text; the function it returns is the event handler.
 */
const aboutOrder =
  (tplName: string, news: string) =>
  (world: World, { memberId, orderSn }: Order, at: number) => {
    const link = { type: 'order_news', orderSn }
    notify(world, memberId, { tplTypeCode: 'order_news', tplName, msgContent: `您的订单${orderSn}${news}`, link }, at)
  }

/** After-sale states that send a notice: send the goods back (201), refused (202, 302), done (300). */
const CASE_NEWS = [201, 202, 300, 302]

/**
 * The text quotes the last log entry, so a case must have its new entry before the event is
 * raised.
 */
function aboutCase(world: World, one: AfterSale, at: number) {
  if (!CASE_NEWS.includes(one.state)) return
  const { memberId, gift } = orderOfCase(world, one)
  const [tplName, type] = one.afsType === 3 ? ['退款提醒', 'refund_news'] : ['退货提醒', 'return_news']
  const msgContent = `您的售后单${one.afsSn}有新进展：${one.logs.at(-1)!.content}。`
  const news = { tplTypeCode: 'after_sale_news', tplName, msgContent, link: { type } } as const
  // For a gift, the friend who received it gets the notices. Only the refund notice goes to the giver.
  const isPaidBack = one.state === 300 && one.afsType !== 2
  // The receiver of a gift is told about state 201, for example, but a refund in state 300 goes to
  // `memberId`. `||` also falls back to `memberId` if there is no gift or no receiver yet.
  notify(world, (!isPaidBack && gift?.receiveMemberId) || memberId, news, at)
}

export default defineArea({
  records: { notices: makeNotices, mutedNotices: () => [] },
  on: {
    'order-paid': aboutOrder('付款成功提醒', '已付款，网店会尽快处理。'),
    'order-shipped': aboutOrder('商品出库提醒', '已发货，请留意查收。'),
    'after-sale-moved': aboutCase,
  },
  hooks: {
    notice: {
      about: 'Sends a notice to a member. "link" is the type of its target page',
      fields: {
        mobile: '13800138000',
        type: 'assets_news',
        title: '积分变动提醒',
        text: '积分已到账。',
        link: 'integral_change',
      },
      run({ world, data }) {
        const {
          mobile = '13800138000',
          type = 'system_news',
          title = '平台通知',
          text = '欢迎来赶集！',
          link = '',
        } = data
        // An unknown mobile number or type is refused before anything is written. The lookup in
        // `TYPES` also turns the free text into one of the allowed type codes.
        const { memberId } = memberByMobile(world, mobile) ?? refuse(255, '没有这个会员')
        const { tplTypeCode } = TYPES.find((one) => one.tplTypeCode === type) ?? refuse(255, '没有这类消息')
        notify(world, memberId, { tplTypeCode, tplName: title, msgContent: text, link: { type: link } })
      },
    },
  },
  openings: {
    '/expackage/notice/notice': { query: 'tplType=system_news' },
    '/expackage/notice/noticeCenter': {},
    '/expackage/notice/receivingSet': {},
  },
})
