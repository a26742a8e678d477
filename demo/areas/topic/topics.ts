/*
 * Builds the decorated topic pages as lists of blocks, using the same parts as the home page. Each
 * page is a function of the world, so its goods are looked up when the page is built and not when
 * the module loads. Goods are picked by name or by position, which ties the pages to the seeded
 * goods. The longest page repeats six blocks ten times and moves its starting position on with
 * each round, so that the goods vary.
 */
import type { World } from '../../world'
import type { DecoPage } from '../home/deco'
import {
  banner,
  block,
  cardsOf,
  chosen,
  goodsBlock,
  goodsLink,
  icon,
  link,
  pictures,
  poster,
  seckillBlock,
  slide,
  videoBlock,
  wide,
} from '../home/decoParts'
import { drawTopic } from '../lottery/topic'

/**
 * Takes picture names without their ending: `pear` becomes `/img/goods/pear-single-cream.svg`. A
 * name works only if a picture with that ending exists.
 */
const pair = (...names: string[]) =>
  names.map((name) => ({ img: `/img/goods/${name}-single-cream.svg`, ...link('keyword', '礼盒') }))

/**
 * Shows many block types and style variants on one page, so removing a block may remove the only
 * example of its variant. The four banners in a row take their title and keyword from two lists by
 * position: `fish-sky` at 1 gets 海味干货 and 鱼. Keep the three lists in the same order and length. In
 * the second slide, `urlInfo` comes after the spread link and so wins over a value from it.
 */
const newYear = (world: World): DecoPage => ({
  decoId: 21,
  name: '冬藏年货节',
  posterImg: '/img/goods/red-paper-lantern-trio-rose.svg',
  cartButton: 1,
  showTip: [
    {
      imgUrl: poster('red-paper-lantern-rose', '年货节开墟', '腊月廿八前都能到家'),
      width: 540,
      height: 960,
      rate: 1,
      link_type: 'voucher_center',
    },
  ],
  items: [
    block('lunbo', {
      data: [
        { img: slide('red-paper-lantern-rose', '冬藏年货节', '一屋子的年味'), ...link('rank') },
        { img: slide('bacon-peach', '柴火熏腊味', '挂满一屋檐'), ...link('store'), urlInfo: { info: 104 } },
      ],
    }),
    block('gonggao', {
      show_style: 'one',
      text: '年货节期间每天限量发货，腊月廿八之后的订单年后初八发出。',
      ...link('voucher_center'),
    }),
    block('search', { text: '腊肉' }),
    block('nav', {
      style_set: 'nav',
      icon_set: 'left',
      show_set: 'no-turn',
      slide: 30,
      data: [
        icon(31, '晒干货', 'mushroom', link('keyword', '香菇')),
        icon(32, '打年糕', 'cooked-rice', link('keyword', '糯米')),
        icon(33, '办年酒', 'sake', link('keyword', '米酒')),
      ],
    }),
    block('nav', {
      style_set: 'tag-nav',
      icon_set: 'up',
      show_set: 'no-turn',
      slide: 20,
      data: [
        icon(41, '送长辈', 'teacup', link('keyword', '茶')),
        icon(42, '给孩子的零食', 'candy', link('keyword', '糖')),
        icon(43, '贴春联挂灯笼', 'red-paper-lantern', link('keyword', '灯笼')),
      ],
    }),
    seckillBlock(world),
    block('dapei', {
      dapei_title: '一桌年夜饭，就差这几样',
      dapei_img: banner('steaming-bowl-peach', '年夜饭食材'),
      dapei_desc: '按八个人的分量配好，照着买就行。',
      width: 750,
      height: 300,
      data: {
        info: chosen(
          world,
          '红旗村走地老母鸡',
          '农家黑猪五花肉',
          '东海小黄鱼',
          '高山散养羊排',
          '雷山干香菇',
          '手工荠菜水饺',
        ),
      },
    }),
    pictures(0, [{ ...wide, img: banner('bacon-rose', '苗岭腊味', '松柏枝慢熏四十天'), ...link('keyword', '腊') }]),
    goodsBlock(cardsOf(world, 104, 0, 4), 'list', { border_style: 'card-shadow', cart_icon_type: 2 }),
    pictures(
      2,
      ['rooster-cream', 'fish-sky', 'mushroom-sand', 'chestnut-peach'].map((name, at) => ({
        ...wide,
        img: banner(name, ['散养土鸡', '海味干货', '山珍菌菇', '坚果炒货'][at]),
        ...link('keyword', ['鸡', '鱼', '香菇', '核桃'][at]),
      })),
    ),
    block('fzx', { color: '#e2c9a6', val: 'dashed', lrmargin: 20, tbmargin: 6 }),
    goodsBlock(chosen(world, '红灯笼 一对', '手写春联'), 'big', { cart_icon_type: 3, border_style: 'border_eee' }),
    videoBlock(world, 'four', '大家怎么过年'),
    pictures(8, [
      { main_title: '礼盒装', sub_title: '走亲戚带这个', img: pair('pear', 'moon-cake'), ...link('keyword', '礼盒') },
      { main_title: '喝一杯', sub_title: '自家酿的米酒', img: pair('sake', 'teacup'), ...link('keyword', '米酒') },
    ]),
    goodsBlock(chosen(world, '砂糖橘', '手工桃酥', '带壳花生', '薄皮核桃', '柿饼', '手工麦芽糖'), 'small'),
    block('toupiao', {
      voteObj: { vote_ids: '1,2,3', vote_title: '最美村晚节目评选', vote_data_name: '参选节目', arrange_way: 0 },
    }),
  ],
})

/**
 * The id 22 is also written out in the topic area's opening, in an advert of the vote campaign and
 * in a link of the seeded vote entries, so all of them must change together. The text of the
 * `fuwenben` block holds escaped tags, which have to be unescaped before they act as markup.
 * 福鼎老白茶饼 is named twice, for a link and for a goods card, and both must match the seeded goods.
 */
const tea = (world: World): DecoPage => ({
  decoId: 22,
  name: '冬日围炉煮茶',
  posterImg: '/img/goods/teapot-board-mint.svg',
  cartButton: 1,
  items: [
    block('lunbo', {
      data: [{ img: slide('teapot-mint', '冬日围炉煮茶', '一壶老白茶，半天好时光'), ...link('keyword', '茶') }],
    }),
    block('fuwenben', {
      text: '&lt;p&gt;炉火上坐一壶茶，边上烤几颗板栗、两个柿饼。茶农老周和外婆灶台的铺子，把这一炉配好了。&lt;/p&gt;',
    }),
    pictures(2, [
      { ...wide, img: banner('teapot-cream', '老白茶'), ...goodsLink(world, '福鼎老白茶饼') },
      { ...wide, img: banner('blossom-mint', '花草茶'), ...link('keyword', '花茶') },
    ]),
    goodsBlock(chosen(world, '福鼎老白茶饼', '野生红茶', '高山云雾绿茶', '茉莉花茶'), 'small'),
    pictures(0, [{ ...wide, img: banner('chestnut-peach', '炉边小点', '烤一烤更香'), ...link('keyword', '板栗') }]),
    goodsBlock(chosen(world, '糖炒板栗仁', '柿饼', '连城红薯干', '带壳花生'), 'list', {
      border_style: 'card-shadow',
      cart_icon_type: 2,
    }),
    videoBlock(world, 'two', '跟着老周学煮茶'),
    block('kefu', { text: '茶事请教：', tel: '0578-8012300' }),
  ],
})

/** A very long page on purpose: 60 blocks with 400 pictures. */
const long = (world: World): DecoPage => ({
  decoId: 99,
  name: '逛不完的墟',
  items: Array.from({ length: 10 }, (_, at) => [
    goodsBlock(cardsOf(world, undefined, at * 6, 16), 'small'),
    pictures(
      2,
      cardsOf(world, undefined, at * 5, 8).map(({ mainImage, goodsId }) => ({
        img: mainImage,
        width: 1,
        height: 1,
        ...link('goods', goodsId),
      })),
    ),
    videoBlock(world, 'five'),
    seckillBlock(world, 3, true),
    block('lunbo', {
      data: ['teapot', 'egg', 'fish'].map((name) => ({ img: slide(`${name}-cream`, '逛不完的墟'), ...link('rank') })),
    }),
    goodsBlock(cardsOf(world, undefined, at * 4, 6), 'list'),
  ]).flat(),
})

/**
 * Keys are page ids, and for the three pages built here they equal `decoId`. An id from a query
 * can be used as it is, because object keys are strings. An id that is not listed gives undefined
 * although the type does not say so, so a caller has to check before calling.
 */
export const topics: Record<string, (world: World) => DecoPage> = { 21: newYear, 22: tea, 61: drawTopic, 99: long }
