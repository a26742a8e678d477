import type { World } from '../../world'
import type { Category } from '../catalogue/records'
import type { Goods } from '../goods/records'

/** What one yuan is worth in the points mall. */
const RATE = 100
const DEAREST = 100

/** A goods as the points mall sells it: every second one for points alone, the others for points and some money. */
export function pointsGoods({ goodsId, defaultProductId, goodsName, goodsBrief, mainImage, products }: Goods) {
  const product = products.find(({ productId }) => productId === defaultProductId) ?? products[0]
  const cashPrice = goodsId % 2 ? Math.floor(product.productPrice / 3) + 0.9 : 0
  return {
    goodsId,
    productId: defaultProductId,
    defaultProductId,
    goodsName,
    goodsBrief,
    mainImage,
    marketPrice: product.marketPrice,
    integralPrice: Math.max(1, Math.round(product.productPrice - cashPrice)) * RATE,
    cashPrice,
  }
}

/** What the mall offers: things that can be sent, nothing dear. */
export const pointsCatalogue = (world: World) =>
  world.goods
    .filter(
      ({ state, isVirtualGoods, products }) =>
        state === 3 && isVirtualGoods === 1 && products[0].productPrice < DEAREST,
    )
    .map((goods) => ({ ...pointsGoods(goods), categoryId: goods.categoryId }))

const below = (world: World, parentId: number) => world.categories.filter((category) => category.parentId === parentId)
const thirdLevel = (world: World, first: Category) =>
  below(world, first.categoryId).flatMap(({ categoryId }) => below(world, categoryId))

const sections = [
  {
    labelName: '居家日用',
    from: ['日用百货', '民间手作'],
    banners: ['broom-mint', 'basket-sand'],
    colours: ['#3f8f6b', '#c9803a'],
  },
  {
    labelName: '乡村美食',
    from: ['粮油干货', '茶酒蜂蜜', '糕点零食'],
    banners: ['honey-pot-cream'],
    colours: ['#d9822b'],
  },
  { labelName: '时令鲜果', from: ['新鲜水果'], banners: [], colours: [] },
  { labelName: '园艺农具', from: ['农资园艺'], banners: ['potted-plant-mint'], colours: ['#5b9a3c'] },
  { labelName: '新品预告', from: [], banners: ['red-paper-lantern-rose'], colours: ['#d2432f'] },
]

/** The mall's labels with their sub-labels, goods and banners. */
export function pointsLabels(world: World) {
  const goods = pointsCatalogue(world)
  return sections.map(({ labelName, from, banners, colours }, at) => {
    const children = world.categories
      .filter(({ grade, categoryName }) => grade === 1 && from.includes(categoryName as never))
      .flatMap((first) => thirdLevel(world, first))
    const own = goods.filter(({ categoryId }) => children.some((child) => child.categoryId === categoryId))
    return {
      labelId: at + 1,
      labelName,
      children: children.map(({ categoryId, categoryName, image }) => ({
        labelId: 100 + categoryId,
        labelName: categoryName,
        image,
      })),
      data: JSON.stringify(
        banners.map((picture, n) => ({
          imgUrl: `/img/banner/${picture}.svg?text=${encodeURIComponent(labelName)}`,
          width: 710,
          height: 300,
          bg_color: colours[n],
          link_type: own.length ? 'goods' : '',
          link_value: own[n]?.goodsId,
          info: { productId: own[n]?.productId },
        })),
      ),
      goodsList: own.slice(0, 6),
    }
  })
}
