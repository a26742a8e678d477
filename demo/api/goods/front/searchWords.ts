/*
 * Suggests up to ten search words that contain the typed text, each with the number of on-sale
 * goods that match it.
 */
import type * as calls from '@/api/goods/front/searchWords'
import { matches, onSale } from '../../../areas/goods/goods'
import type { Answers } from '../../../core'

export default {
  'GET v3/goods/front/goods/searchWords/list': ({ world, data }) => {
    const keyWord = String(data.keyWord ?? '').trim()
    const words = [
      ...world.categories.filter((row) => row.grade === 3).map((row) => row.categoryName),
      ...onSale(world).map((goods) => goods.goodsName.split(' ')[0]),
    ]
    // Duplicates go before the cut to ten, so the suggestions are distinct. A blank keyword fails
    // the filter for every word and gives an empty list.
    return [...new Set(words)]
      .filter((word) => keyWord && word.includes(keyWord))
      .slice(0, 10)
      .map((wordsContent) => ({
        wordsContent,
        searchGoodsNum: onSale(world).filter((goods) => matches(world, goods, wordsContent)).length,
      }))
  },
} satisfies Answers<typeof calls>
