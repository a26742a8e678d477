import { refuse, type Ask } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import { categoryIdsBelow, goodsCard, onSale } from '../goods/goods'
import type { Store } from './records'

const bestSold = (world: World, { storeId }: Store) =>
  onSale(world)
    .filter((goods) => goods.storeId === storeId)
    .sort((a, b) => b.sales - a.sales)

/** Returns a shop as shown in lists, with its three most sold goods. */
export function storeCard(world: World, store: Store) {
  const { storeId, storeName, storeLogo, isOwnStore, followNumber, orderFinishedCount, webStoreType } = store
  return {
    storeId,
    storeName,
    storeLogoUrl: storeLogo,
    isOwnShop: isOwnStore,
    followNumber,
    orderFinishedCount,
    webStoreType,
    goodsListVOList: bestSold(world, store)
      .slice(0, 3)
      .map((goods) => goodsCard(world, goods)),
  }
}

/** Finds shops by a keyword in their name, business or goods, and by the category of their goods. */
export function findStores({ world, data }: Ask) {
  const keyword = String(data.keyword ?? '').trim()
  const within = data.categoryId ? categoryIdsBelow(world.categories, Number(data.categoryId)) : undefined
  return world.stores.filter((store) => {
    const goods = bestSold(world, store)
    const names = [store.storeName, store.mainBusiness, ...goods.map((one) => one.goodsName)]
    return (
      !store.closed &&
      (!keyword || names.some((name) => name.includes(keyword))) &&
      (!within || goods.some((one) => within.includes(one.categoryId)))
    )
  })
}

export const askedStore = ({ world, data }: Ask) => storeOf(world, data.storeId) ?? refuse(255, '网店不存在')
