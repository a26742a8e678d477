/*
 * Turns the goods of the points mall into what its pages show: cards, the choice of a product, and
 * labelled sections with banners. All of it is worked out from `world` on each call, so a changed
 * price or state shows at the next one. Sections take their goods from the catalogue, which means
 * that withdrawn goods vanish from both. A goods gets into a section through the category tree, by
 * the third-level category that it carries.
 */
import type { World } from '../../world'
import type { Category } from '../catalogue/records'
import type { PointsGoods, PointsProduct } from './records'

/** Number of points that one yuan is worth. */
export const RATE = 100

function cardOf({ goodsId, defaultProductId, goodsName, goodsBrief, mainImage, categoryId, products }: PointsGoods) {
  // Prices come from the default product, or from the first one if the default id matches none.
  const { productId, marketPrice, integralPrice, cashPrice } =
    products.find((one) => one.productId === defaultProductId) ?? products[0]
  return {
    goodsId,
    productId,
    defaultProductId,
    goodsName,
    goodsBrief,
    mainImage,
    categoryId,
    marketPrice,
    integralPrice,
    cashPrice,
  }
}

/** Returns the cards of all goods that are for sale in the points mall. */
export const pointsCatalogue = (world: World) => world.pointsGoods.filter(({ state }) => state === 3).map(cardOf)

export const detailPage = ({ goodsId }: PointsGoods, { productId }: PointsProduct) =>
  `/standard/point/product/detail?productId=${productId}&goodsId=${goodsId}`

/** Returns a product's details, and the specifications with this product's values marked as chosen. */
export function choiceOf(goods: PointsGoods, product: PointsProduct) {
  const { productId, integralPrice, cashPrice, marketPrice, productStock, specValues, productImage } = product
  // The product's own picture comes first, and the `Set` drops its repetition among the goods'
  // pictures. The specifications are copied before `checkState` is added, so the stored goods
  // don't keep one visitor's choice.
  return {
    integralGoodsId: goods.goodsId,
    defaultProduct: {
      ...{ integralPrice, cashPrice, marketPrice, productStock, specValues },
      integralProductId: productId,
      goodsPics: [...new Set([productImage, ...goods.goodsPics])],
    },
    specs: goods.specs.map((spec) => ({
      ...spec,
      specValueList: spec.specValueList.map((value) => ({
        ...value,
        checkState: product.specValueIds.includes(value.specValueId) ? '1' : '2',
      })),
    })),
  }
}

/**
 * The offset keeps sub-labels apart from the sections, which have the ids 1 to 5: category 2
 * becomes 102.
 */
export const subLabelId = (categoryId: number) => 100 + categoryId

const below = (world: World, parentId: number) => world.categories.filter((category) => category.parentId === parentId)
/**
 * Skips the second level and returns the children of its categories.
 */
const thirdLevel = (world: World, first: Category) =>
  below(world, first.categoryId).flatMap(({ categoryId }) => below(world, categoryId))

/**
 * `from` must match the names of first-level categories exactly. `banners` and `colours` belong
 * together by position. The position also gives the label id, so moving a section changes the ids
 * that links use.
 */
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

/** Returns the sections (labels) of the points mall with their sub-labels, goods and banners. */
export function pointsLabels(world: World) {
  const goods = pointsCatalogue(world)
  return sections.map(({ labelName, from, banners, colours }, at) => {
    const children = world.categories
      .filter(({ grade, categoryName }) => grade === 1 && from.includes(categoryName as never))
      .flatMap((first) => thirdLevel(world, first))
    const own = goods.filter(({ categoryId }) => children.some((child) => child.categoryId === categoryId))
    // Banner n advertises the goods at position n of its section. A section without goods gets an
    // empty `link_type`, and `JSON.stringify` leaves out its undefined ids.
    return {
      labelId: at + 1,
      labelName,
      children: children.map(({ categoryId, categoryName, image }) => ({
        labelId: subLabelId(categoryId),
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
