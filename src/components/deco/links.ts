import { device } from '@/platform/device'
import { router, type RoutePath } from '@/platform/page'
import { storage } from '@/platform/storage'
import { globalData } from '@/utils/globalData'
import type { Id } from '@/utils/types'
import { handOnTopicChain } from './topicChain'
import type { DecoItem, DecoLink, LinkPlace, Tap } from './types'
import { openBrowserLink, openHeadlineWebLink, openPagerWebLink, openWebLink } from './webLinks'
import { isSignedIn, returnAfterLogin } from '@/utils/login'

type Query = Record<string, unknown>

interface LinkRule {
  to?: RoutePath | ((tap: Tap, place: LinkPlace) => RoutePath)
  query?: (tap: Tap, place: LinkPlace) => Query
  /** Query key that must have a value. Without it, the link opens nothing. */
  needs?: string
  before?: (tap: Tap) => void
  /** Guests must sign in first. */
  login?: boolean
  /** Does not pass the topic chain (see `topicChain.ts`) on to the opened page. */
  unchained?: boolean
  /** Runs instead of opening `to`. */
  run?: (tap: Tap, place: LinkPlace, chain: () => Query) => void
}

export type LinkRules = Record<string, LinkRule>

/** How links from one source behave, such as banners or headlines: rules by link type, topic chain, and login. */
export interface LinkCaller {
  rules: LinkRules
  /** Passes the topic chain (see `topicChain.ts`) on to the opened page. */
  chain?: boolean
  /** Allows the opened page to extend the topic chain, even if the current page may not. */
  extendable?: boolean
  /** After the login, a guest continues to the link's target. */
  returns?: boolean
}

const firstArea = ({ info }: Tap) => info.decoVillageMarketAreaList?.[0] ?? {}
const topicQuery = ({ info }: Tap) => ({ id: info.decoId || info.id })
const videoQuery = ({ item, info }: Tap) => ({
  video_id: item.videoId ?? info.videoId,
  label_id: item.labelId ?? info.labelId,
  author_id: item.authorId ?? info.authorId,
  live_type: 1,
})

/** Stores the block's videos, so that the player can continue with them. */
function keepVideos({ link }: Tap) {
  if (link.data?.info) storage.set('saveZhuangXiuVideo', link.data.info)
}

const isOppo = device.brand.toLowerCase() === 'oppo'

const rendererRules: LinkRules = {
  url: { run: openWebLink },
  goods: {
    to: '/standard/product/detail',
    query: ({ productId, value }, { qrCodeId, store_id }) => ({
      productId,
      goodsId: value,
      ...(Number(qrCodeId) > 0 && { qrCodeId, storeId: store_id }),
    }),
  },
  xuri_active: { to: '/market/index' },
  category: { to: '/standard/product/list', query: ({ value }) => ({ categoryId: value }) },
  keyword: {
    to: '/standard/product/list',
    query: ({ value }, { store_id }) => ({ keyword: value, source: 'search', storeId: store_id || undefined }),
  },
  topic: { to: '/pages/index/topic', query: topicQuery, needs: 'id' },
  brand_home: { to: '/user_middle/public/brand' },
  seckill: {
    to: (_, { vid }) => (vid ? '/expackage/seckill/storeSeckill' : '/expackage/seckill/seckill'),
    query: ({ seckillId = '', productId = '', link }, { vid }) => ({
      seckillId,
      productId,
      stageId: link.stageId ?? '',
      storeId: vid,
    }),
  },
  ladder_group: { to: '/standard/ladder/index/index' },
  presale: { to: '/standard/presale/index/list' },
  voucher_center: { to: '/coupon/couponCenter', login: true, unchained: true },
  point: { to: '/standard/point/index/index', unchained: true },
  svideo_center: { to: '/pages/index/information' },
  live_center: { to: '/extra/live/liveList' },
  spreader_center: isOppo
    ? { to: '/pages/index/topic', query: () => ({ id: 1955 }) }
    : { to: '/extra/tshou/index/index', login: true },
  live: {
    to: '/extra/live/livePlay',
    query: ({ value, pid, seckillId }) => ({ live_id: value, live_type: 2, decoIndex: pid, index: seckillId }),
  },
  svideo: {
    to: '/extra/svideo/svideoPlay',
    query: (tap) => ({ ...videoQuery(tap), isZhuanTi: 1 }),
    before: keepVideos,
  },
  spell_group: {
    to: (_, { vid }) => (vid ? '/standard/pinGroup/index/storeIndex' : '/standard/pinGroup/index/index'),
    query: ({ productId }, { vid }) => ({ productId: productId || undefined, storeId: vid }),
  },
  sign_center: { to: '/standard/signIn/signIn', login: true, unchained: true },
  rank: { to: '/standard/rank/aggr' },
  draw: { to: '/standard/lottery/detail', query: ({ value }) => ({ drawId: value }), login: true, unchained: true },
  store_list: { to: '/standard/store/list' },
  store: { to: '/standard/store/shopHomePage', query: ({ link }) => ({ vid: link.urlInfo?.info }), needs: 'vid' },
  webShop: {
    to: '/standard/store/shopHomePage',
    // In a headline's link, `info` is the shop's id.
    query: ({ value, info }) => ({ vid: value || (typeof info === 'object' ? info.storeId : info) }),
    needs: 'vid',
  },
  putong_active: {
    to: '/region/active/index/index',
    query: ({ seckillId }) => ({ active_id: seckillId }),
    unchained: true,
  },
  cunxu: {
    to: '/region/active/village_market/index',
    query: (tap) => ({
      showLevel: tap.info.showLevel,
      type: tap.info.showLevel,
      indexMark: firstArea(tap).indexMark ?? '',
      decoId: firstArea(tap).decoId ?? '',
    }),
    unchained: true,
  },
  ad_active: { login: true, run: (_, place) => place.openMarket?.() },
  zozorazor: { to: '/ly/home/index', unchained: true },
  zhaogong: { to: '/wc/zone/index', unchained: true },
}

const without = (rules: LinkRules, ...types: string[]) =>
  Object.fromEntries(Object.entries(rules).filter(([type]) => !types.includes(type)))

const unchained = (rule: LinkRule): LinkRule => ({ ...rule, unchained: true })

/** For the icon pager (`SwipeMenu`). It passes no shop id, so the opened lists show goods of all shops. */
const pagerRules: LinkRules = {
  ...without(rendererRules, 'store'),
  url: { run: openPagerWebLink },
  topic: { to: '/pages/index/topic', query: topicQuery },
  spreader_center: { to: '/extra/tshou/index/index', login: true },
  live: unchained({
    to: '/extra/live/livePlay',
    query: ({ value, pid, seckillId }) => ({ live_id: value, decoIndex: pid, index: seckillId }),
  }),
  svideo: unchained(rendererRules.svideo),
  putong_active: { ...rendererRules.putong_active, unchained: false },
  cunxu: { ...rendererRules.cunxu, unchained: false },
  ad_active: unchained({ to: '/ad_active/store_search', login: true }),
  zozorazor: { ...rendererRules.zozorazor, login: true },
  zhaogong: { ...rendererRules.zhaogong, login: true },
}

/** For opening pictures (开屏图) and banners. Their `info` describes the target. */
const bannerRules: LinkRules = {
  ...without(
    rendererRules,
    'store',
    'webShop',
    'putong_active',
    'cunxu',
    'ad_active',
    'zozorazor',
    'zhaogong',
    'xuri_active',
  ),
  url: { run: ({ value }) => openBrowserLink(value) },
  goods: {
    to: '/standard/product/detail',
    query: ({ info }) => ({ productId: info.defaultProductId, goodsId: info.goodsId }),
  },
  keyword: {
    to: '/standard/product/list',
    query: ({ value }, { store_id }) => ({
      keyword: encodeURIComponent(value ?? ''),
      source: 'search',
      storeId: store_id,
    }),
  },
  category: {
    to: '/standard/product/list',
    query: ({ info }) => ({ categoryId: info.categoryId, pid: Number(info.grade) === 3 ? info.pid : undefined }),
  },
  seckill: { to: '/expackage/seckill/seckill', query: ({ info }) => ({ seckillId: info.seckillId }) },
  spell_group: { to: '/standard/pinGroup/index/index' },
  svideo_center: { to: '/extra/svideo/svideoList' },
  spreader_center: { to: '/extra/tshou/index/index', login: true },
  draw: { to: '/standard/lottery/detail', query: ({ info }) => ({ drawId: info.drawId }), login: true },
  live: { to: '/extra/live/livePlay', query: ({ value }) => ({ live_id: value, live_type: 2 }) },
  svideo: { to: '/extra/svideo/svideoPlay', query: videoQuery },
}

/** For a shop's headlines. They pass no `vid`, so seckill and group buys open the platform's zones, not the shop's. */
const headlineRules: LinkRules = {
  ...without(rendererRules, 'xuri_active', 'ad_active', 'zozorazor', 'zhaogong'),
  url: { run: openHeadlineWebLink },
  goods: {
    to: '/standard/product/detail',
    query: ({ productId, value }, { ownChain }) => ({ productId, goodsId: value, ...ownChain }),
  },
  topic: pagerRules.topic,
  spreader_center: pagerRules.spreader_center,
  svideo: { to: '/extra/svideo/svideoPlay', query: (tap) => videoQuery({ ...tap, item: tap.value ?? {}, info: {} }) },
}

/** For the seckill zone's banners. A link to goods also names their promotion. */
const seckillRules: LinkRules = {
  ...bannerRules,
  goods: {
    to: '/standard/product/detail',
    query: ({ info: { defaultProductId, goodsId, promotionId, promotionType } }) => ({
      productId: defaultProductId || undefined,
      goodsId: goodsId || undefined,
      promotionId: promotionId || undefined,
      promotionType: promotionType || undefined,
    }),
  },
  category: { to: '/standard/product/list', query: ({ info }) => ({ categoryId: info.categoryId }) },
}

/** For headlines of a region or village market, and in the list of a shop's headlines. `item` is the headline. */
const regionHeadlineRules: LinkRules = {
  ...headlineRules,
  keyword: bannerRules.keyword,
  webShop: {
    ...headlineRules.webShop,
    query: (tap, place) => headlineRules.webShop.query!({ ...tap, value: tap.value || tap.item.info?.storeId }, place),
  },
}

/** For the banners of a regional activity. */
const activityBannerRules: LinkRules = {
  ...bannerRules,
  category: rendererRules.category,
  svideo_center: rendererRules.svideo_center,
  live: pagerRules.live,
  svideo: {
    to: '/extra/svideo/svideoPlay',
    query: ({ value }) => ({ video_id: value?.videoId, label_id: value?.labelId, author_id: value?.authorId }),
  },
  draw: rendererRules.draw,
  putong_active: rendererRules.putong_active,
}

/** For the ads on the pages of a vote campaign. */
const voteAdRules: LinkRules = {
  ...without(rendererRules, 'zozorazor', 'zhaogong'),
  ad_active: { to: '/ad_active/index', login: true },
  cunxu: {
    ...rendererRules.cunxu,
    query: (tap, place) => ({
      ...rendererRules.cunxu.query!(tap, place),
      indexMark: String(tap.info.indexMark ?? '').replace('_', ''),
    }),
  },
}

export const linkCallers = {
  regionHeadline: { rules: regionHeadlineRules },
  activityBanner: { rules: activityBannerRules },
  voteAd: { rules: voteAdRules },
  headline: { rules: headlineRules },
  renderer: { rules: rendererRules, chain: true, returns: true },
  pager: { rules: pagerRules, chain: true, extendable: true, returns: true },
  banner: { rules: bannerRules, returns: true },
  seckill: { rules: seckillRules },
} satisfies Record<string, LinkCaller>

/** Opens the target of a tapped link. Unknown link types open nothing. */
export function openLink(caller: LinkCaller, tap: Tap, place: LinkPlace) {
  const rule = caller.rules[tap.type ?? '']
  if (!rule) return
  const path = typeof rule.to === 'function' ? rule.to(tap, place) : rule.to
  const query = rule.query?.(tap, place) ?? {}
  if (rule.needs && !query[rule.needs]) return
  if (rule.login && !isSignedIn()) {
    if (caller.returns && path) returnAfterLogin(rule.query ? { path, query } : { path })
    return place.needLogin()
  }
  rule.before?.(tap)

  const { link, item } = tap
  const kingkong = item.kingkong_zone === 'kingkong'
  const chain = () => {
    if (!caller.chain || item.type !== 'nav' || !(kingkong || place.isJinGang)) return {}
    const navigationId = link.url_type === 'topic' ? 0 : (link.id ?? '')
    return handOnTopicChain(place, { navigationId, kingkong, extendable: caller.extendable })
  }
  if (rule.run) return void rule.run(tap, place, chain)
  if (path) router.navigate({ path, query: { ...query, ...(rule.unchained ? {} : chain()) } })
}

/** Converts a decoration link for `openLink`. `item` is the block that holds it, or the tapped live or video entry. */
export function tapOf(link: DecoLink, item: Record<string, any> = {}): Tap {
  const type = link.url_type || link.type
  const info = link.info ?? {}
  return {
    type,
    value: type === 'live' ? (item.liveId ?? link.url) : link.url,
    productId: info.productId || info.defaultProductId,
    pid: info.pid,
    seckillId: info.seckillId,
    info,
    link,
    item,
  }
}

export interface BannerLink {
  link_type?: string
  link_value?: any
  info?: Record<string, any> | null
}

/** Opens the link of an opening picture or banner. `scope` is "home" or the id of the shop that shows it. */
export function $diyNavTo(
  { link_type, link_value, info }: BannerLink,
  scope: Id = 'home',
  needLogin: () => void = () => void globalData.goLogin(),
  caller: LinkCaller = linkCallers.banner,
) {
  const tap = { type: link_type, value: link_value, info: info ?? {}, link: {}, item: {} }
  openLink(caller, tap, { store_id: scope === 'home' ? undefined : scope, needLogin })
}

/** Returns the decoration items by type. Picture groups are a list, because a page can have several. */
export function decoType(items: DecoItem[]): Record<string, any> {
  const byType: Record<string, any> = { tupianzuhe: [] }
  for (const item of items) {
    if (item.type === 'tupianzuhe') byType.tupianzuhe.push(item)
    else byType[item.type] = item
  }
  return byType
}
