import type { Address } from '@/platform/page'

export const MEMBER_INFO = '/user_middle/user/info'
export const SIGN_IN = '/standard/signIn/signIn'

/** Fields of the member's record that the "我的" tab shows. `figure` stands for others, such as `toPaidOrder`. */
export interface Member {
  memberName?: string
  memberNickName?: string | null
  memberAvatar?: string | null
  msgNum?: number
  memberIntegral?: number
  couponNum?: number
  [figure: string]: unknown
}

/** Data that decides which entries the "我的" tab shows. */
export interface Centre {
  member: Member
  hasLogin: boolean
  /** Whether the app runs inside the bank's app. */
  isCcb: boolean
  /** Whether the app runs inside the campus app. */
  jBrenlow: boolean
  /** The member's coins (墟币). Undefined until the backend has responded. */
  platformCoinAmount?: number
  pointOrderNums: number
  adminSpreaderShow: string
  setting: { video_switch?: string; live_switch?: string }
  authorInfo: { roleType?: number }
}

const counters = [
  { text: '关注网店', field: 'followStoreNum', to: '/standard/store/attentionStore' },
  { text: '我的收藏', field: 'followProductNum', to: '/expackage/member/collect' },
  { text: '我的足迹', field: 'lookLogNum', to: '/expackage/member/history' },
] as const

/** Returns the three counters under the header. They show "--" until the member's record has loaded. */
export const countersOf = (member: Member, isComing = false) =>
  counters.map(({ text, field, to }) => ({ label: text, value: isComing ? '--' : String(member[field] || 0), to }))

const ORDERS = '/expackage/order/list'

export const allOrders = ORDERS
/** Order shortcuts with their counts. `state` selects the tab of the order list. */
export const orders = [
  { text: '待付款', icon: 'pending-payment', field: 'toPaidOrder', to: { path: ORDERS, query: { state: 1 } } },
  { text: '待发货', icon: 'gift-card-o', field: 'toDeliverOrder', to: { path: ORDERS, query: { state: 3 } } },
  { text: '待收货', icon: 'logistics', field: 'toReceivedOrder', to: { path: ORDERS, query: { state: 4 } } },
  { text: '待评价', icon: 'comment-o', field: 'toEvaluateOrder', to: { path: ORDERS, query: { state: 5 } } },
  {
    text: '退款/售后',
    icon: 'after-sale',
    field: 'afterSaleNum',
    to: { path: '/expackage/order/returnAndRefundList', query: { state: 0 } },
  },
] as const

export interface Service {
  text: string
  icon: string
  /** Page to open, or the name of an action in `openService`. */
  to: Address | 'base' | 'chat' | 'matchmaker'
  value?: string | number
}

const ANCHOR = 2

const yuan = (amount: unknown) => `¥${(Number(amount) || 0).toFixed(2)}`
const unlessZero = <T>(amount: unknown, text: T) => (Number(amount) ? text : undefined)

/** Returns the entries about money. They share a row above the other entries. */
export const wallets = ({ member, hasLogin, isCcb, platformCoinAmount }: Centre): Service[] => [
  ...(isCcb
    ? []
    : [
        {
          text: '我的钱包',
          icon: 'balance-o',
          to: '/expackage/balance/balance' as const,
          value: unlessZero(member.memberBalance, `¥${member.memberBalance}`),
        },
      ]),
  {
    text: '我的墟币',
    icon: 'gold-coin-o',
    to: '/coin/myCoin',
    value: hasLogin && platformCoinAmount === undefined ? '--' : yuan(platformCoinAmount),
  },
  {
    text: '我的探店红包',
    icon: 'cash-back-record-o',
    to: '/scoutingRedPacket/myScoutingRedPacket',
    value: unlessZero(member.visitCouponAmount, yuan(member.visitCouponAmount)),
  },
]

export function services({
  member,
  hasLogin,
  jBrenlow,
  pointOrderNums,
  adminSpreaderShow,
  setting,
  authorInfo,
}: Centre): Service[] {
  const hasVideo = hasLogin && setting.video_switch === '1'
  const mayGoLive = hasLogin && setting.live_switch === '1' && Number(authorInfo.roleType) === ANCHOR
  const all: (Service | false)[] = [
    { text: '我的礼品', icon: 'gift-o', to: '/gift/lists' },
    Number(adminSpreaderShow) === 1 && { text: '我的推手', icon: 'friends-o', to: '/extra/tshou/user/user' },
    {
      text: '我的积分',
      icon: 'gem-o',
      to: '/pages/user/myIntegral',
      value: unlessZero(member.memberIntegral, member.memberIntegral),
    },
    {
      text: '我的墟券',
      icon: 'coupon-o',
      to: '/coupon/myCoupon',
      value: unlessZero(member.couponNum, member.couponNum),
    },
    { text: '我的单位', icon: 'hotel-o', to: '/standard/store/my_enterprise' },
    {
      text: '我的积分订单',
      icon: 'bag-o',
      to: { path: '/standard/point/order/list', query: { state: 0 } },
      value: hasLogin ? unlessZero(pointOrderNums, pointOrderNums) : undefined,
    },
    hasVideo && { text: '我的短视频', icon: 'video-o', to: '/extra/svideo/myVideo' },
    mayGoLive && { text: '我的直播', icon: 'tv-o', to: '/extra/svideo/myVideo' },
    hasVideo && { text: '我的绑定网店', icon: 'shop-o', to: '/standard/store/bindStoreList' },
    !jBrenlow && { text: '我的基地', icon: 'flower-o', to: 'base' },
    { text: '红娘工作台', icon: 'like-o', to: 'matchmaker' },
    { text: '我的地址', icon: 'location-o', to: '/expackage/address/list' },
    { text: '举报投诉', icon: 'warning-o', to: '/report/index/index' },
    { text: '官方客服', icon: 'service-o', to: 'chat' },
  ]
  return all.filter((entry) => !!entry)
}
