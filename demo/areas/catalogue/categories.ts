import { sameId, type Call } from '../../core'
import { categoryIdsBelow, onSale } from '../goods/goods'
import type { Category } from './records'

export const below = ({ world }: Call, id: unknown) =>
  world.categories.filter((row) => row.grade > 1 && sameId(row.parentId, id))

export const firstLevel = ({ world }: Call) => world.categories.filter((row) => row.grade === 1)

export const inCategory = ({ world }: Call, id: unknown) => {
  const within = categoryIdsBelow(world.categories, Number(id))
  return onSale(world).filter((goods) => within.includes(goods.categoryId))
}

/** Banners of a first-level category: its most sold goods, and a picture without link. */
export const banners = (call: Call, { categoryId, categoryName, image }: Category) => {
  const best = inCategory(call, categoryId).sort((a, b) => b.sales - a.sales)[0]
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
  ])
}
