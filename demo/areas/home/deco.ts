/*
 * Composes the home page and the pages of shops as ordered lists of blocks, and converts such a
 * page for the response. The builders read goods, stores and activities from the world on each
 * call, so a page built later reflects changes made in between. decoAnswer then numbers the blocks
 * and turns them into a JSON string. Links to offers of a shop appear only if its goods take part
 * in matching activities.
 */
import type { World } from '../../world'
import { APPOINTED } from '../coupon/seed'
import {
  banner,
  block,
  cardsOf,
  categoryLink,
  goodsBlock,
  goodsLink,
  headlinesBlock,
  icon,
  link,
  liveBlock,
  liveCards,
  oneHeadlineBlock,
  pictures,
  poster,
  seckillBlock,
  spellBlock,
  storesBlock,
  videoBlock,
  videoCards,
  wide,
  type Block,
} from './decoParts'

/* Home and shop pages. Together with the `topics`, they contain every type of block. */

export interface DecoPage {
  /**
   * The home page has the fixed id 7. A shop page uses ten times the shop's id, so shop 101 has
   * page 1010.
   */
  decoId: number
  name: string
  /**
   * The order matters beyond the layout. decoAnswer marks each `gonggao` block by its position
   * counted from 0, while block ids count from 1. In a shop page that block is second, so its mark
   * is "1_0" and its id 2. A block inserted before it changes both.
   */
  items: Block[]
  /**
   * Sent as a JSON string of its own, or as null if the page has none.
   */
  showTip?: unknown[]
  /** 1: a cart button floats over the page. */
  cartButton?: number
  /** Picture for sharing the page. */
  posterImg?: string
}

/**
 * Built once when the module loads, which works because none of these links needs the world. The
 * icons in the second menu of the home page look up categories and are therefore made on each
 * call.
 */
const zones = [
  icon(1, '赶墟日历', 'spiral-calendar', link('xuri_active')),
  icon(2, '限时秒杀', 'alarm-clock', link('seckill')),
  icon(3, '邻里拼团', 'handshake', link('spell_group')),
  icon(4, '阶梯团购', 'package', link('ladder_group')),
  icon(5, '新品预售', 'seedling', link('presale')),
  icon(6, '领券中心', 'ticket', link('voucher_center')),
  icon(7, '积分商城', 'coin', link('point')),
  icon(8, '每日签到', 'memo', link('sign_center')),
  icon(9, '墟上直播', 'video-camera', link('live_center')),
  icon(10, '乡味视频', 'clapper-board', link('svideo_center')),
  icon(11, '热销榜单', 'trophy', link('rank')),
  icon(12, '附近网店', 'house-with-garden', link('store_list')),
  icon(13, '招工找活', 'hammer-and-pick', link('zhaogong')),
  icon(14, '相亲角', 'red-heart', link('zozorazor')),
  icon(15, '推手赚钱', 'megaphone', link('spreader_center')),
  icon(16, '品牌馆', 'folding-hand-fan', link('brand_home')),
  icon(17, '幸运抽奖', 'red-envelope', link('topic', '', { decoId: 61 })),
  icon(
    18,
    '村里集市',
    'market',
    link('cunxu', '', { showLevel: 1, decoVillageMarketAreaList: [{ decoId: 31, indexMark: '1_0' }] }),
  ),
  icon(19, '助农专场', 'sunflower', link('putong_active', '', { seckillId: 1 })),
  icon(
    20,
    '松阳村墟',
    'basket',
    link('cunxu', '', { showLevel: 4, decoVillageMarketAreaList: [{ decoId: 32, indexMark: '1_0' }] }),
  ),
]

/**
 * Matches `isVirtualGoods` 3 in the goods records.
 */
const DISPLAY_ONLY = 3

/** Removes `isVirtualGoods`, which the real editor does not store. Pages load it separately, by the goods' `ids`. */
const goodsTab = ({
  info,
  ...tab
}: {
  title: string
  sub_title: string
  cart_icon_type: number
  /**
   * Typed after the result of cardsOf, so a change to the cards is checked here too. `ids` and the
   * stripped `info` are made from this one list and keep the same order.
   */
  info: ReturnType<typeof cardsOf>
}) => ({
  ...tab,
  data_type: 'goods',
  ids: info.map(({ goodsId }) => goodsId),
  info: info.map(({ isVirtualGoods: _, ...goods }) => goods),
})

/**
 * The display-only goods are requested separately and put last in the first tab. Only that tab
 * goes through goodsTab; the live and video tabs carry their cards unchanged and have no `ids`.
 */
const tabs = (world: World) => [
  goodsTab({
    title: '猜你喜欢',
    sub_title: '乡里都在买',
    cart_icon_type: 1,
    info: [...cardsOf(world, undefined, 20, 7), ...cardsOf(world, undefined, 0, 1, DISPLAY_ONLY)],
  }),
  { title: '直播', sub_title: '边看边买', data_type: 'live', info: liveCards(world) },
  { title: '短视频', sub_title: '看看怎么做', data_type: 'svideo', info: videoCards(world) },
]

/**
 * `webPage` is the address that the two icons for questions and lessons open. The coupon banner
 * takes its id from the coupon seed, so it follows if that id changes. The home menu is the shared
 * `zones` plus one icon that depends on this address.
 */
const home = (world: World, webPage: string): DecoPage => ({
  decoId: 7,
  name: '首页',
  showTip: [
    {
      imgUrl: poster('red-envelope-rose', '冬藏年货节', '满99减10'),
      width: 540,
      height: 960,
      link_type: 'topic',
      info: { decoId: 21 },
    },
  ],
  items: [
    block('top_cat_nav', {
      swiper_bg_style: 2,
      data: [
        {
          ...wide,
          img: banner('red-apple-cream', '现摘红富士', '洛川果园直发'),
          bg_color: '#c23726',
          ...goodsLink(world, '洛川红富士'),
        },
        {
          ...wide,
          img: banner('leafy-green-mint', '清晨五点的菜园', '当天采当天发'),
          bg_color: '#23774a',
          ...categoryLink(world, '时令蔬菜'),
        },
        {
          ...wide,
          img: banner('honey-pot-cream', '冬藏年货节', '满99减10'),
          bg_color: '#b3430f',
          ...link('topic', '', { decoId: 21 }),
        },
      ],
    }),
    block('nav', {
      style_set: 'nav',
      icon_set: 'up',
      show_set: 'turn',
      kingkong_zone: 'kingkong',
      data: [...zones, icon(20, '农技问答', 'mobile-phone', link('url', webPage))],
    }),
    headlinesBlock(),
    seckillBlock(world),
    spellBlock(),
    pictures(6, [
      { img: '/img/cover/teapot-mint.svg', ...link('topic', '', { decoId: 22 }) },
      { img: '/img/goods/shrimp-trio-sky.svg', ...categoryLink(world, '水产海鲜') },
      { img: '/img/goods/basket-trio-sand.svg', ...link('keyword', '竹编') },
      { img: '/img/cover/egg-cream.svg', ...goodsLink(world, '散养土鸡蛋') },
    ]),
    storesBlock(world, '墟上好店'),
    block('nav', {
      style_set: 'nav',
      icon_set: 'up',
      show_set: 'no-turn',
      slide: 48,
      data: [
        icon(21, '新鲜水果', 'red-apple', categoryLink(world, '新鲜水果')),
        icon(22, '时令蔬菜', 'leafy-green', categoryLink(world, '时令蔬菜')),
        icon(23, '粮油干货', 'sheaf-of-rice', categoryLink(world, '粮油干货')),
        icon(24, '肉禽蛋奶', 'egg', categoryLink(world, '肉禽蛋奶')),
        icon(25, '种植课堂', 'potted-plant', { ...link('url', webPage), title: '种植课堂' }),
      ],
    }),
    liveBlock(world, 'two'),
    videoBlock(world, 'five'),
    pictures(1, [
      {
        ...wide,
        height: 220,
        img: banner('tractor-mint', '乡亲们的赶墟地图', '找到离你最近的墟日'),
        ...link('ad_active'),
      },
    ]),
    pictures(1, [
      {
        ...wide,
        height: 220,
        img: banner('ticket-peach', '乡亲专享券', '满20元减8元，每人限领一张'),
        ...link('url', `/coupon/index?couponId=${APPOINTED}&qel_action=page`),
      },
    ]),
    // Lets guests open the jobs zone too: the icon menu requires a login.
    pictures(1, [
      {
        ...wide,
        height: 220,
        img: banner('hammer-and-pick-sand', '招工找活', '家门口的活，工钱平台托管'),
        ...link('zhaogong'),
      },
    ]),
    pictures(1, [
      {
        ...wide,
        height: 220,
        img: banner('trophy-rose', '最美村晚节目评选', '给乡亲投一票，也来露一手'),
        ...link('url', '/vote/activity/index?activityId=30&qel_action=page'),
      },
    ]),
    pictures(1, [
      {
        ...wide,
        height: 220,
        img: banner('bamboo-green', '浙江山货云展厅', '一镇一品，云上逛展'),
        ...link('url', '/extra/cloud/city?seckillId=1&qel_action=page'),
      },
    ]),
    block('more_tab', { border_radius: 8, data: tabs(world) }),
    block('kefu', { text: '平台客服：', tel: '0578-8012300' }),
  ],
})

const shop = (world: World, storeId: number): DecoPage => {
  // The shop must exist, since its name, banner, notice and contact details are read without a
  // check.
  const store = world.stores.find((one) => one.storeId === storeId)!
  const own = cardsOf(world, storeId, 0, 12)
  // Reduces the cards to square pictures that link to the goods, for the picture blocks below.
  const shelf = own.map(({ mainImage, goodsId, productId }) => ({
    img: mainImage,
    width: 1,
    height: 1,
    ...link('goods', goodsId, { goodsId, productId }),
  }))
  // Picture blocks need a fixed number of entries, so a small shelf is repeated from its start:
  // with two goods, some(5) takes 0, 1, 0, 1, 0. The shop needs at least one card, because a
  // remainder by 0 is NaN and finds no entry.
  const some = (count: number) => Array.from({ length: count }, (_, at) => shelf[at % shelf.length])
  // Taken from the goods records and not from `own`, which asks for a limited number of cards. An
  // activity thus counts even if its goods have no card on this page.
  const ownIds = world.goods.flatMap((one) => (one.storeId === storeId ? [one.goodsId] : []))
  const offers = world.activities.filter(({ goodsId }) => ownIds.includes(goodsId))
  // `path` must end in "?" or "&", because the shop id is appended directly. "ad_seckill?" for
  // shop 101 becomes "/ad_active/ad_seckill?storeId=101&qel_action=page".
  const offersPage = (path: string) => link('url', `/ad_active/${path}storeId=${storeId}&qel_action=page`)
  // With a seckill of its own, the shop's button opens a page limited to this shop; otherwise it
  // opens the general one.
  const hasSeckills = offers.some(({ promotionType }) => promotionType === 104)
  // The menu shows 特价 only if an offer has `bargainType` 1, and 优惠 only for 2 or a missing type,
  // with the ids 4 and 5. In the first picture block the first entry stays square and the other
  // two get a wide format. The rich text is written with escaped tags, so its markup travels as
  // plain text inside the block.
  return {
    decoId: storeId * 10,
    name: store.storeName,
    items: [
      block('lunbo', { data: [{ img: store.storeBanner, ...link('webShop', storeId) }] }),
      block('gonggao', { show_style: 'two', text: store.notice, ...link('store_list') }),
      oneHeadlineBlock(),
      block('nav', {
        icon_set: 'no-icon',
        show_set: 'no-turn',
        data: [
          { id: 1, name: '全部商品', ...link('keyword', '') },
          { id: 2, name: '秒杀', ...(hasSeckills ? offersPage('ad_seckill?') : link('seckill')) },
          { id: 3, name: '拼团', ...link('spell_group') },
          ...(['特价', '优惠'] as const).flatMap((name, at) =>
            offers.some((one) => one.promotionType === 106 && (one.bargainType ?? 2) === at + 1)
              ? [{ id: 4 + at, name, ...offersPage(`ad_discount?bargainType=${at + 1}&`) }]
              : [],
          ),
        ],
      }),
      pictures(
        4,
        some(3).map((one, at) => (at ? { ...one, width: 345, height: 162.5 } : one)),
      ),
      pictures(3, some(3)),
      goodsBlock(own.slice(0, 4), 'small', { border_style: 'card-shadow', cart_icon_type: 4 }),
      pictures(5, some(4)),
      block('fzkb', { text: 12, color: '#f8f8f8' }),
      pictures(7, some(5)),
      liveBlock(world, 'one'),
      videoBlock(world, 'one', '掌柜说', 1),
      videoBlock(world, 'two', '跟着做'),
      videoBlock(world, 'three', '地里的事', 2),
      goodsBlock(own.slice(0, 2), 'list', { cart_icon_type: 5, isshow_sales: 0 }),
      goodsBlock(own.slice(2, 3), 'big', { cart_icon_type: 6, isshow_sales: 0 }),
      block('fuwenben', {
        text: `&lt;p&gt;&lt;strong&gt;${store.storeName}&lt;/strong&gt;&lt;/p&gt;&lt;p&gt;主营：${store.mainBusiness}&lt;br&gt;地址：${store.areaInfo}${store.address}&lt;/p&gt;`,
      }),
      block('kefu', { text: '联系掌柜：', tel: store.servicePhone }),
    ],
  }
}

/**
 * The second argument differs: `home` takes the address of a web page, `shop` the id of a store.
 * Both return a plain page that still has to pass through decoAnswer.
 */
export const decoPages = { home, shop }

/** Converts a page for the response, where the blocks are a JSON string. */
export const decoAnswer = ({ decoId, name, items, showTip, cartButton = 0, posterImg }: DecoPage) => ({
  decoId,
  name,
  cartButton,
  posterImg,
  data: JSON.stringify(items.map((item, at) => ({ id: at + 1, ...item }))),
  showTip: showTip ? JSON.stringify(showTip) : null,
  headlines: items.flatMap((item, at) => (item.type === 'gonggao' ? [{ id: 1, indexMark: `${at}_0` }] : [])),
})
