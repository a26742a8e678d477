import type { PresentData } from '@/api/statistics/seller/overview'
import type { Tone } from '@/components/controls/types'
import { CODE_SHOP, UNION_SHOP } from '@/features/seller/shared/shop'
import type { Address } from '@/platform/page'
import { twoDecimals } from '@/utils/money'
import type { Amount } from '@/utils/types'

type Figure = [label: string, read: (data: PresentData) => Amount | null | undefined]

interface Group {
  title: string
  icon: string
  figures: Figure[]
}

const money = (amount?: Amount | null) => (amount == null ? amount : twoDecimals(amount))

const TRADE: Figure[] = [
  ['下单数', (data) => data.sellerTodaySummary?.orderSubmitNum],
  ['支付订单数', (data) => data.sellerTodaySummary?.orderPayNum],
  ['下单金额(元)', (data) => money(data.sellerTodaySummary?.orderSubmitAmount)],
  ['支付金额(元)', (data) => money(data.sellerTodaySummary?.orderPayAmount)],
]
const VISITS: Figure[] = [
  ['网店访客数', (data) => data.sellerTodaySummary?.visitorNum],
  ['网店浏览量', (data) => data.sellerTodaySummary?.viewNum],
  ['商品访客数', (data) => data.sellerTodaySummary?.goodsVisitorNum],
  ['商品浏览量', (data) => data.sellerTodaySummary?.goodsViewNum],
]
const GOODS: Figure[] = [
  ['商品总数', (data) => data.sellerSummary?.goodsNum],
  ['新增商品数', (data) => data.sellerTodaySummary?.newGoodsNum],
  ['在售商品数', (data) => data.sellerSummary?.saleGoodsNum],
  ['售出商品数', (data) => data.sellerTodaySummary?.salingGoodsNum],
]
const MEMBERS: Figure[] = [
  ['会员数', (data) => data.sellerSummary?.memberNum],
  ['新增会员数', (data) => data.sellerTodaySummary?.newMemberNum],
  ['客单价(元)', (data) => money(data.sellerTodaySummary?.orderPayAtv)],
  ['支付人数', (data) => data.sellerTodaySummary?.orderPayMemberNum],
]
const UNIT_MEMBERS: Figure[] = [
  ['单位会员数', (data) => data.unionStoreMemberSummary?.unionMemberCount],
  ['未注册会员数', (data) => data.unionStoreMemberSummary?.unionUnRegisterMemberCount],
  ['未下单会员数', (data) => data.unionStoreMemberSummary?.unionUnOrderMemberCount],
  ['已注册会员数', (data) => data.unionStoreMemberSummary?.unionRegisterMemberCount],
  ['已下单会员数', (data) => data.unionStoreMemberSummary?.unionOrderMemberCount],
]

/** Shown until the figures have loaded. */
const UNKNOWN = '--'

export function figureGroups(data?: PresentData, webStoreType?: number) {
  const groups: Group[] = [
    { title: '交易概况', icon: 'gold-coin', figures: TRADE },
    { title: '流量概况', icon: 'browsing-history', figures: VISITS },
    { title: '商品概况', icon: 'bag', figures: GOODS },
    { title: '会员概况', icon: 'friends', figures: webStoreType === UNION_SHOP ? UNIT_MEMBERS : MEMBERS },
  ]
  return groups.map((group) => ({
    ...group,
    figures: group.figures.map(([label, read]) => ({ label, value: data ? String(read(data) ?? '') || '0' : UNKNOWN })),
  }))
}

type Waiting = NonNullable<PresentData['sellerWaitDeal']>

const TO_DOS: { label: string; field: keyof Waiting; to: Address }[] = [
  { label: '待发货订单', field: 'deliverOrderNum', to: { path: '/seller_order/index', query: { orderState: 20 } } },
  { label: '售后订单', field: 'orderReturnNum', to: { path: '/seller_order/index', query: { navCurrent: 2 } } },
  { label: '结算账单', field: 'confirmBillNum', to: { path: '/seller_account/index/index', query: { current: 1 } } },
  { label: '违规商品', field: 'sysLowerGoodsNum', to: { path: '/seller_goods/goodsList', query: { current: 3 } } },
]

export const toDos = (waiting?: Waiting) =>
  TO_DOS.map(({ label, field, to }) => ({ label, to, value: waiting ? waiting[field] || 0 : UNKNOWN }))

export interface Entry {
  label: string
  icon: string
  tone?: Tone
  /** Missing for the scanner, which opens no page by itself. */
  to?: Address
  shown?: (webStoreType: number) => boolean
}

const ordinary = (type: number) => type !== UNION_SHOP

const SCANNER: Entry = { label: '订单核销', icon: 'scan', tone: 'green' }
const TOOLS: Entry[] = [
  { label: '活动管理', icon: 'gift', tone: 'red', to: '/seller_activity/index' },
  { label: '财务管理', icon: 'balance-list', tone: 'orange', to: '/seller_account/index/index', shown: ordinary },
  { label: '物流管理', icon: 'logistics', tone: 'blue', to: '/seller_logistics/index/index', shown: ordinary },
  { label: '地址管理', icon: 'location', tone: 'green', to: '/seller_address/index/index', shown: ordinary },
  { label: '评价管理', icon: 'comment', tone: 'purple', to: '/seller_evaluation/index/index' },
  {
    label: '单位会员',
    icon: 'friends',
    tone: 'blue',
    to: '/seller_enterprise/lists',
    shown: (type) => !ordinary(type),
  },
  { label: '二维码管理', icon: 'qr', tone: 'blue', to: '/seller_qr_code/index', shown: (type) => type === CODE_SHOP },
]
const MENU: Entry[] = [
  { label: '网店信息', icon: 'shop-o', to: '/seller_shops/info/index' },
  { label: '经营类目', icon: 'apps-o', to: '/seller_shops/operate/index', shown: ordinary },
  { label: '网店分类', icon: 'label-o', to: '/seller_shops/category/index' },
  { label: '平台协议', icon: 'description-o', to: '/seller_shops/protocol/index' },
  { label: '设置', icon: 'setting-o', to: '/seller_shops/set/index' },
]

const offered = (entries: Entry[], type: number) => entries.filter(({ shown }) => shown?.(type) ?? true)

/** Returns the tools for a shop type. While the shop is unknown, that is only the scanner. */
export const toolsOf = (webStoreType?: number) => [...(webStoreType ? offered(TOOLS, webStoreType) : []), SCANNER]
export const menuOf = (webStoreType: number) => offered(MENU, webStoreType)

/** Returns the order page of a buyer's verification code (核销码). Anyone can print codes, so they open no other page. */
export function scannedOrderPage(scanned: string): Address | undefined {
  const [, search] = /^\/seller_order\/detail\?(.*)$/.exec(scanned.trim().replaceAll('&amp;', '&')) ?? []
  const { orderSn = '', onlyOwner, ...more } = Object.fromEntries(new URLSearchParams(search))
  if (!/^[\w-]+$/.test(orderSn) || onlyOwner !== '1' || Object.keys(more).length) return
  return { path: '/seller_order/detail', query: { orderSn, onlyOwner } }
}

/** Returns where a message leads, or `undefined` if its link cannot be parsed. */
export function linkOf(msgLinkInfo: string): Record<string, string | number> | undefined {
  try {
    const link = JSON.parse(msgLinkInfo)
    return link && typeof link === 'object' ? link : undefined
  } catch {
    return undefined
  }
}
