/*
 * Gives the demo shop a list of reviews about the shop itself, derived from the newest reviews of
 * its goods, and sets the seller side for the page that shows them.
 */
import { defineArea } from '../../../area'
import type { ShopReview } from '../../evaluation/records'
import type { World } from '../../../world'
import { SHOP } from '../home/seed'

/** Seeds reviews of the shop itself, by members who have reviewed its goods. */
function makeShopReviews({ goods, reviews }: World): ShopReview[] {
  const own = goods.filter(({ storeId }) => storeId === SHOP).map(({ goodsId }) => goodsId)
  // The filter returns a new array, so sorting leaves world.reviews in its order. Delivery scores
  // cycle through 5, 4 and 3, and service never falls below 4.
  return reviews
    .filter(({ goodsId }) => own.includes(goodsId))
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
    .slice(0, 25)
    .map(({ commentId, memberName, memberAvatar, createTime, score }, at) => ({
      storeId: SHOP,
      orderSn: `2000${commentId}${100 + at}`,
      memberName,
      memberAvatar,
      createTime,
      description: score,
      deliverSpeed: 5 - (at % 3),
      serviceAttitude: Math.max(4, score),
    }))
}

export default defineArea({
  adds: { shopReviews: makeShopReviews },
  openings: { '/seller_evaluation/index/index': { side: 'seller' } },
})
