/*
 * Answers questions about the category tree: which rows lie on a level, which goods on sale belong
 * to a category, and which banners it shows. The banners build on the other two answers, with the
 * best seller taken from the category's goods and the web page from its position on the first
 * level.
 */
import { sameId, type Call } from '../../core'
import { categoryIdsBelow, onSale } from '../goods/goods'
import { webPageLink } from '../webPages/page'
import type { Category } from './records'

/**
 * First-level rows have the parent 0, so without the check of the grade an id of 0 would return
 * them.
 */
export const below = ({ world }: Call, id: unknown) =>
  world.categories.filter((row) => row.grade > 1 && sameId(row.parentId, id))

export const firstLevel = ({ world }: Call) => world.categories.filter((row) => row.grade === 1)

export const inCategory = ({ world }: Call, id: unknown) => {
  const within = categoryIdsBelow(world.categories, Number(id))
  return onSale(world).filter((goods) => within.includes(goods.categoryId))
}

/** Returns a banner that opens a web page, for the first three categories only. Each opens it in a different way. */
function webBanner(call: Call, categoryId: number) {
  const kinds = [
    { title: '种植课堂', link_value: webPageLink(call) },
    { title: '农技问答', link_value: webPageLink(call, '?webview=1') },
    { title: '会员课堂', link_value: webPageLink(call), login_check: 1, lunbo_check_id: 1, url_type: 'url' },
  ]
  // A category outside the first level gets the index -1 and a fourth or later one gets 3 or more.
  // Both find no kind, so there is no banner.
  const kind = kinds[firstLevel(call).findIndex((row) => row.categoryId === categoryId)]
  if (!kind) return []
  return [{ imgUrl: `/img/banner/seedling-sky.svg?text=${encodeURIComponent(kind.title)}`, link_type: 'url', ...kind }]
}

/** Returns a category's banners: its best-selling goods, a picture without a link, and perhaps a web page. */
export const banners = (call: Call, { categoryId, categoryName, image }: Category) => {
  // Sorting in place is harmless to the world's goods, because `inCategory` returns a filtered
  // copy. The category needs at least one goods on sale, since the link below reads its fields.
  const best = inCategory(call, categoryId).sort((a, b) => b.sales - a.sales)[0]
  // `/img/icon/red-apple.svg` becomes `red-apple`, to which the banner addresses add a colour.
  const picture = image.split('/').pop()!.replace('.svg', '')
  const text = `text=${encodeURIComponent(categoryName)}`
  const link = {
    link_type: 'goods',
    link_value: best.goodsName,
    info: { goodsId: best.goodsId, defaultProductId: best.defaultProductId },
  }
  return JSON.stringify([
    { imgUrl: `/img/banner/${picture}-peach.svg?${text}&small=${encodeURIComponent('产地直发，新鲜到家')}`, ...link },
    {
      imgUrl: `/img/banner/${picture}-mint.svg?${text}&small=${encodeURIComponent('坏果包赔，七天可退')}`,
      link_type: '',
    },
    ...webBanner(call, categoryId),
  ])
}
