/*
 * Runs the requests behind a village market page and puts listed goods into the cart. All request
 * parameters come from the page's query through the helpers in `levels`, and each later step also
 * reads the result of the step before it. Headlines load independently, so their failure does not
 * hold up the areas, shops or goods.
 */
import { computed, watch } from 'vue'
import { goodsGoodsList, type ListedGoods } from '@/api/goods/front/goods'
import { storeListStore } from '@/api/seller/front/store'
import { decoVillageMarketAreaListChildren } from '@/api/system/front/decoVillageMarketArea'
import { decoVillageMarketHeadLinesIndex } from '@/api/system/front/decoVillageMarketHeadLines'
import { addPiece } from '@/components/cart/addPiece'
import type { Query } from '@/platform/page'
import { toast } from '@/platform/ui'
import { addAsGuest } from '@/utils/guestCart'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { usePagedList } from '@/utils/pagedList'
import { reportBriefly, reportRefusal, rowsOf } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { reportBlock } from '../shared/steps'
import {
  areasAsked,
  goodsAsked,
  headlinesAsked,
  levelOf,
  listsOf,
  SHOPS_LEVEL,
  shopsAsked,
  type AreaLists,
} from './levels'

export const loadAreaItems = (query: Query) => rowsOf(decoVillageMarketAreaListChildren(areasAsked(query)))

/** Loads a village market (村墟网店). The loaded areas determine the shops, and the shops determine the goods. */
export function useMarket(query: Query) {
  const level = levelOf(query)

  // A shops page (level 7) has no areas below it, so it yields an empty list without a request.
  // The entry page has level 0 and is read as level 1. Without an `indexMark`, loading the areas
  // does not start the shops.
  const areas = useLoad<AreaLists>(
    async () => (level === SHOPS_LEVEL ? [] : listsOf(await loadAreaItems(query), level || 1)),
    { report: reportBlock, onLoad: () => void (query.indexMark && shops.reload()) },
  )
  const headlines = useLoad(() => rowsOf(decoVillageMarketHeadLinesIndex(headlinesAsked(query))), {
    report: reportRefusal,
  })
  // Must not load at once: except on a shops page, the area codes in its parameters come from
  // `areas.data`.
  const shops = useLoad(() => rowsOf(storeListStore(shopsAsked(query, areas.data ?? []))), {
    immediate: false,
    renews: !!query.indexMark,
    report: reportBlock,
  })
  const storeIds = computed((): string => (shops.data ?? []).map(({ storeId }) => storeId).join(','))
  const goods = usePagedList((asked) => goodsGoodsList({ ...asked }), {
    immediate: false,
    query: () => goodsAsked(query, storeIds.value),
    report: reportBriefly,
  })

  // Compares the joined ids, so shops that come back with the same ids in the same order do not
  // reload the goods. An empty string starts no request.
  watch(storeIds, (ids) => void (ids && goods.reload()))

  return { areas, headlines, shops, storeIds, goods }
}

/**
 * Guests' goods go to the guest cart. For signed-in members, a falsy result of `addPiece` returns
 * early, so that no cart event is counted.
 */
export async function addCart(goods: ListedGoods) {
  if (!isSignedIn()) {
    addAsGuest(goods)
    toast('加入购物车成功！')
  } else if (!(await addPiece({ productId: goods.productId || goods.defaultProductId || '', number: 1 }))) return
  ryxStatEvent({ behaviorType: 'cart', goodsId: goods.goodsId, storeId: goods.storeId })
}
