/*
 * Finds the brands a shop can choose for a goods category, starting from the third level of the
 * category's branch.
 */
import type * as calls from '@/api/goods/seller/goodsAttribute'
import { brandOfStore, brands } from '../../../areas/brands/brands'
import { branchTo, sellerCategories } from '../../../areas/seller/goods/choices'
import { whole, type Answers } from '../../../core'

export default {
  // Returns the shop's own brand, and the brands that other shops sell in the category.
  'GET v3/goods/seller/mobile/goodsAttribute/listByCategoryId': (call) => {
    const { world, data } = call
    const third = branchTo(sellerCategories(world), data.categoryId)[2]
    const sold = world.goods
      .filter(({ categoryId }) => categoryId === third?.categoryId)
      .map(({ brandName }) => brandName)
    // Without a third-level category the list is empty, even of the shop's own brand. Repeated
    // names do no harm, as they just filter brands.
    const names = third ? [brandOfStore(call.seller().storeId), ...sold] : []
    return {
      goodsBrandList: whole(
        call,
        brands.filter(({ brandName }) => names.includes(brandName)),
      ),
    }
  },
} satisfies Answers<typeof calls>
