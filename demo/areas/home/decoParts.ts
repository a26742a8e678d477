/*
 * Builds the blocks, links and cards of decorated demo pages. The block builders all end in
 * `block`, some through `goodsBlock` or `pictures`, so they share one basic shape that later
 * fields can override. Builders that take a world read goods, lives, works and stores from it when
 * they are called and change nothing in it. A link is a plain object, so its fields can be spread
 * straight into a block, as the seckill and spell blocks do.
 */
import type { World } from '../../world'
import { placesIn } from '../address/regions'
import { goodsCard } from '../goods/goods'
import { liveCard } from '../live/lives'
import { seckillNow } from '../promotion/liveBlocks'
import { shownWorks, workCard } from '../works/works'

/* Blocks of decorated pages, as the platform's editor stores them. */

type Fields = Record<string, unknown>

/**
 * `fields` comes last, so a caller can override `is_show` or even `type`.
 */
export const block = (type: string, fields: Fields = {}) => ({ type, is_show: 1, ...fields })
export type Block = ReturnType<typeof block>

/** Returns the address of a picture with a text on it. */
export const banner = (name: string, text: string, small = '') =>
  `/img/banner/${name}.svg?text=${encodeURIComponent(text)}${small && `&small=${encodeURIComponent(small)}`}`
/**
 * `replace` changes only the first "banner", which is the folder, so a picture name that contains
 * the word stays intact.
 */
export const slide = (name: string, text: string, small = '') => banner(name, text, small).replace('banner', 'slide')
export const poster = (name: string, text: string, small = '') => banner(name, text, small).replace('banner', 'poster')
export const wide = { width: 750, height: 300 }

/**
 * The fields of `to` come last and win over `id`, `name` and `img` if they share a key.
 */
export const icon = (id: number, name: string, picture: string, to: object) => ({
  id,
  name,
  img: `/img/icon/${picture}.svg`,
  ...to,
})

export const link = (url_type: string, url: unknown = '', info: Fields = {}) => ({ url_type, url, info })

/**
 * Takes the first match in the order of the world's goods. It throws for an unknown name, so a
 * renamed product shows up at once and not as an empty card.
 */
function goodsNamed(world: World, start: string) {
  const goods = world.goods.find(({ goodsName }) => goodsName.startsWith(start))
  if (!goods) throw new Error(`no goods ${start}`)
  return goods
}

/** Returns cards of the goods whose names begin with these texts. */
export const chosen = (world: World, ...starts: string[]) =>
  starts.map((start) => goodsCard(world, goodsNamed(world, start)))

/**
 * The goods id is given twice, as `url` and inside `info`, and `productId` repeats the default
 * product.
 */
export function goodsLink(world: World, start: string) {
  const { goodsId, goodsName, defaultProductId, state } = goodsNamed(world, start)
  return link('goods', goodsId, { goodsId, goodsName, productId: defaultProductId, defaultProductId, state })
}

/**
 * The name must match exactly; an unknown one throws when `categoryId` is read.
 */
export const categoryLink = (world: World, name: string) =>
  link('category', world.categories.find(({ categoryName }) => categoryName === name)!.categoryId)

const ORDINARY = 1
/**
 * `from` and `count` apply after the filter: from 4 with count 3 gives the fifth to seventh
 * matching goods, or fewer if the list ends. Without a `storeId` the goods of all stores qualify.
 */
export const cardsOf = (world: World, storeId: number | undefined, from: number, count: number, kind = ORDINARY) =>
  world.goods
    .filter((goods) => goods.state === 3 && goods.isVirtualGoods === kind && (!storeId || goods.storeId === storeId))
    .slice(from, from + count)
    .map((goods) => goodsCard(world, goods))

/**
 * `look` replaces whole fields, so passing `data` there drops `info`.
 */
export const goodsBlock = (info: unknown[], show_style: 'small' | 'list' | 'big', look: Fields = {}) =>
  block('tuijianshangpin', {
    show_style,
    isshow_sales: 1,
    cart_icon_type: 1,
    border_radius: 8,
    border_style: 'border_none_grey_bg',
    goods_margin: 10,
    page_margin: 10,
    data: { info },
    ...look,
  })

export const pictures = (sele_style: number, data: unknown[], more: Fields = {}) =>
  block('tupianzuhe', { sele_style, data, ...more })

/** Returns a seckill block. `goods`: how many it shows while the page loads them. `counted` adds a countdown. */
export function seckillBlock(world: World, goods = 0, counted = false) {
  // Takes the goods list out of the rest, so that `seckillInfo` does not carry it into the block.
  const { randomSeckillGoodsList, ...seckillInfo } = seckillNow(world)
  // Spreading 0 or false adds no fields, so `list` and `seckillInfo` are absent, not empty, when
  // they are not asked for.
  return pictures(9, [], {
    ...link('seckill', '', { seckillId: seckillInfo.seckillId }),
    ...(goods && { list: randomSeckillGoodsList.slice(0, goods) }),
    ...(counted && { seckillInfo }),
  })
}

export const spellBlock = () =>
  pictures(9, [], {
    ...link('spell_group'),
    title: '邻里拼团',
    second_title: '叫上邻居更便宜',
    img: '/img/icon/basket.svg',
  })

export const liveCards = (world: World) =>
  world.lives.slice(0, 4).map((live) => {
    const card = liveCard(world, live)
    // The avatar goes out under both spellings, `memberAvatar` and `member_avatar`.
    return { ...card, member_avatar: card.memberAvatar }
  })

/**
 * Gives at most five cards, so a larger `count` in `videoBlock` has no effect.
 */
export const videoCards = (world: World) =>
  shownWorks(world)
    .filter(({ videoType }) => videoType === 1)
    .slice(0, 5)
    .map((work) => {
      const card = workCard(world, work)
      return { ...card, labelId: work.labelId, member_avatar: card.memberAvatar }
    })

export const liveBlock = (world: World, show_style: 'one' | 'two') =>
  block('live', {
    title: '墟上直播',
    show_style,
    border_radius: 8,
    data: { info: liveCards(world).slice(0, show_style === 'one' ? 1 : 4) },
  })

export const videoBlock = (world: World, show_style: string, title = '乡味短视频', count = 5) =>
  block('svideo', { title, show_style, border_radius: 8, data: { info: videoCards(world).slice(0, count) } })

/**
 * Leaves out the first store and shows up to eight others. Positions 0, 3 and 6 of these are
 * marked as followed.
 */
export const storesBlock = (world: World, title: string) =>
  block('wengdian', {
    title,
    title_fontSize: 16,
    data: {
      info: world.stores
        .slice(1, 9)
        .map(({ storeId, storeName, storeLogo }, at) => ({ storeId, storeName, storeLogo, isFollow: at % 3 ? 0 : 1 })),
    },
  })

/**
 * Built once, when the module loads. `level_id` is "0" followed by the region codes on the path to
 * the county, joined by underscores.
 */
const area = {
  level_id: ['0', ...placesIn('浙江省丽水市松阳县').map(({ regionCode }) => regionCode)].join('_'),
  decoId: 31,
  indexMark: '1_0',
}

/** Returns a block that shows the headlines of an area in turn. */
export const headlinesBlock = () =>
  block('gonggao', {
    publication_type: 2,
    showLevel: 3,
    title_fontSize: 14,
    info: { decoVillageMarketAreaList: [area] },
  })

export const oneHeadlineBlock = () =>
  block('gonggao', {
    publication_type: 1,
    jump_type: 1,
    headlinesId: 1,
    title_fontSize: 14,
    front_page_title: '墟里助农专场今晚八点开始',
    front_page_content: '墟里助农专场今晚八点开始',
    leadList: ['墟里助农专场今晚八点开始'],
  })
