import type { World } from '../../world'
import { categoryIdsBelow, defaultProduct, onSale, rankings } from '../goods/goods'
import type { Goods } from '../goods/records'

/** This category has rankings of only one type, on purpose: the page then hides the buttons for the types. */
const ONE_TYPE = '水产海鲜'
const PRICES = [20, 25, 30, 35, 40]

/** Returns all rankings, and narrower ones made from the first: by subcategory, by price and by shop. */
export function zoneRankings(world: World) {
  const all = rankings(world)
  const [first] = all
  if (!first) return []
  const isIn = (categoryId: number) => {
    const ids = categoryIdsBelow(world.categories, categoryId)
    return (one: Goods) => ids.includes(one.categoryId)
  }
  const goods = onSale(world)
    .filter(isIn(first.categoryId))
    .sort((a, b) => b.sales - a.sales)
  const themes = [
    ...world.categories
      .filter((one) => one.parentId === first.categoryId)
      .map((one) => ({ name: one.categoryName, holds: isIn(one.categoryId) })),
    ...PRICES.map((most) => ({
      name: `${most}元内鲜果`,
      holds: (one: Goods) => defaultProduct(one).productPrice <= most,
    })),
    ...world.stores.map((store) => ({ name: store.storeName, holds: (one: Goods) => one.storeId === store.storeId })),
  ]
  const narrower = themes
    .map(({ name, holds }, at) => ({
      ...first,
      rankId: 9001 + at,
      rankName: name + first.typeName,
      goods: goods.filter(holds).slice(0, 10),
    }))
    .filter((rank) => rank.goods.length >= 3)
  return [...all, ...narrower].map((rank) => ({
    ...rank,
    isListed: rank.typeId === 1 || !rank.rankName.startsWith(ONE_TYPE),
  }))
}
