/*
 * Builds the home page of the points mall as a tree of blocks, from the goods on sale and the
 * section labels at the moment of the call. Most links and goods blocks choose their content by
 * position in these two lists, so the order of the catalogue decides what they show. The local
 * helpers join a picture or an icon with its link, and cut runs of goods out of the list.
 */
import type { World } from '../../world'
import type { DecoPage } from '../home/deco'
import { banner, block, cardsOf, goodsBlock, link, pictures, poster } from '../home/decoParts'
import { pointsCatalogue, pointsLabels } from './points'

/**
 * Default picture size. It is spread first, so a block can override one side: the `lunbo` block
 * sets its own width to 710, while the pictures in it stay 750 wide.
 */
const wide = { width: 750, height: 300 }

/** Home page of the points mall (积分商城), with every kind of block that it supports. */
export function pointsMall(world: World): DecoPage {
  // Withdrawn goods are left out, which moves the later ones forward: if the goods at position 2
  // goes off sale, `toGoods(3)` links to the one that was at position 4.
  const goods = pointsCatalogue(world)
  const labels = pointsLabels(world)
  // Needs more than `at` goods on sale. The highest position used below is 8, so with fewer than
  // nine goods the page can't be built.
  const toGoods = (at: number) => link('goods', goods[at].goodsId, { productId: goods[at].productId })
  // Positions count from 0 but label ids from 1: `toLabel(1)` links to the label with id 2.
  const toLabel = (at: number) => link('category', labels[at].labelId, { labelName: labels[at].labelName })
  const icon = (name: string, picture: string, to: object) => ({ name, img: `/img/icon/${picture}.svg`, ...to })
  const picture = (name: string, text: string, to: object) => ({ ...wide, img: banner(name, text), ...to })
  // `from` is a position and `count` a length: (10, 2) shows the goods at 10 and 11, just before
  // the tab below that takes 12 to 17. Past the end of the list, `slice` gives fewer goods or none
  // and doesn't fail.
  const pointsBlock = (from: number, count: number, show_style: 'small' | 'list' | 'big', look = {}) =>
    goodsBlock(goods.slice(from, from + count), show_style, look)

  return {
    decoId: 8,
    name: '积分商城',
    showTip: [
      {
        imgUrl: poster('coin-cream', '积分当钱花', '每天签到都有积分'),
        width: 540,
        height: 960,
        link_type: 'category',
        info: { labelId: 1, labelName: labels[0].labelName },
      },
    ],
    items: [
      block('top_cat_nav', {
        ...wide,
        swiper_bg_style: 2,
        data: [
          { img: banner('coin-cream', '积分当钱花', '每天签到都有积分'), bg_color: '#b3430f', ...toLabel(0) },
          { img: banner('basket-mint', '匠人手作', '1000积分起换'), bg_color: '#23774a', ...toGoods(3) },
          {
            img: banner('teacup-sky', '喝一口春天', '积分加一点钱就能换'),
            bg_color: '#2f6fa8',
            ...link('keyword', '茶'),
          },
        ],
      }),
      block('gonggao', {
        show_style: 'one',
        text: '积分兑换的商品七天内发出，节假日顺延；积分每年十二月三十一日清算一次。',
        ...toLabel(0),
      }),
      block('nav', {
        style_set: 'nav',
        icon_set: 'up',
        show_set: 'turn',
        data: [
          icon('居家日用', 'broom', toLabel(0)),
          icon('乡村美食', 'honey-pot', toLabel(1)),
          icon('时令鲜果', 'red-apple', toLabel(2)),
          icon('园艺农具', 'potted-plant', toLabel(3)),
        ],
      }),
      pointsBlock(0, 4, 'small'),
      pictures(2, [picture('sponge-mint', '洗洗刷刷', toLabel(0)), picture('candy-rose', '甜甜嘴', toLabel(1))]),
      pictures(4, [
        { img: '/img/goods/potted-plant-trio-mint.svg', width: 600, height: 600, ...toLabel(3) },
        { img: '/img/cover/scarf-peach.svg', width: 690, height: 325, ...toGoods(6) },
        { img: '/img/cover/egg-cream.svg', width: 690, height: 325, ...toLabel(1) },
      ]),
      block('lunbo', {
        ...wide,
        width: 710,
        data: [
          picture('red-envelope-rose', '积分抽奖', link('keyword', '灯笼')),
          picture('basket-sand', '老手艺', toGoods(8)),
        ],
      }),
      block('dapei', {
        dapei_title: '攒够积分，换一桌茶点',
        dapei_img: banner('teapot-mint', '下午的茶'),
        dapei_desc: '差一点积分？这些也可以直接买。',
        ...wide,
        data: { info: cardsOf(world, undefined, 40, 4) },
      }),
      block('fzx', { color: '#e2c9a6', val: 'dashed', lrmargin: 20, tbmargin: 6 }),
      block('gonggao', { show_style: 'two', text: '本周兑换满三件包邮', ...link('keyword', '包邮') }),
      pointsBlock(10, 2, 'list', { border_style: 'card-shadow' }),
      block('fzkb', { text: 12, color: '#f8f8f8' }),
      block('more_tab', {
        border_radius: 8,
        data: [
          { title: '积分最值', sub_title: '人气兑换', info: goods.slice(12, 18) },
          { title: '纯积分', sub_title: '不花一分钱', info: goods.filter(({ cashPrice }) => !cashPrice).slice(0, 6) },
        ],
      }),
      block('fuwenben', {
        text: '<p><strong>积分怎么来</strong></p><p>每天签到得5积分，连续签到7天另得50积分。</p>',
      }),
      block('kefu', { text: '积分客服：', tel: '0578-8012300' }),
    ],
  }
}
