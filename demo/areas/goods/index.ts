/*
 * Sets up the goods part of the demo world. The goods are built from the stores and categories, so
 * both must be in the world first. The hook then edits those same records in place.
 */
import { defineArea } from '../../area'
import { clips } from '../../clips'
import { refuse } from '../../core'
import { productOf } from './find'
import { makeGoods } from './seed'

export default defineArea({
  records: { goods: (world) => makeGoods(world.stores, world.categories) },
  hooks: {
    product: {
      about: 'The shop changes a product, or the state of its goods',
      fields: { productId: '100101', productStock: '', productPrice: '', state: '' },
      // Price and stock belong to one product, but the state belongs to the goods and so affects
      // all its products.
      run: ({ world, data }) => {
        const { goods, product } = productOf(world, data.productId) ?? refuse(255, '没有这个商品')
        // The test is against undefined, not for truthiness, so a stock of 0 is applied.
        if (data.productStock !== undefined) product.productStock = Number(data.productStock)
        if (data.productPrice !== undefined) product.productPrice = Number(data.productPrice)
        if (data.state !== undefined) goods.state = Number(data.state)
        return product
      },
    },
  },
  openings: {
    '/standard/product/detail': { query: 'goodsId=1001' },
    '/standard/product/video': { query: `video_url=${clips.tea.url}&posterImage=${clips.tea.cover}` },
  },
})
