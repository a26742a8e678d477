/*
 * Registers the freight templates and bound carriers with their seeds, the pages of the logistics
 * area, and a hook that switches a goods to template pricing.
 */
import { defineArea } from '../../../area'
import { refuse } from '../../../core'
import { assignTemplates, makeBoundCarriers, makeTemplates } from './seed'

export default defineArea({
  records: { freightTemplates: makeTemplates, boundCarriers: makeBoundCarriers },
  history: assignTemplates,
  hooks: {
    'freight-template': {
      about: 'Gives a goods its shop’s newest freight template',
      fields: { goodsName: '巢蜜' },
      run({ world, data }) {
        const goods =
          world.goods.find(({ goodsName }) => goodsName.startsWith(data.goodsName)) ?? refuse(255, '商品不存在')
        // Takes the first match because the list is kept newest first. If the shop has no template
        // the id becomes undefined, which returns the goods to the flat fee.
        goods.freightTemplateId = world.freightTemplates.find(
          ({ storeId }) => storeId === goods.storeId,
        )?.freightTemplateId
        return { goodsId: goods.goodsId, productId: goods.defaultProductId }
      },
    },
  },
  openings: {
    '/seller_logistics/index/index': { side: 'seller' },
    '/seller_logistics/index/add': { side: 'seller', query: 'id=702' },
    '/seller_logistics/index/wlgs': { side: 'seller' },
    '/seller_logistics/index/test_wuliu': { side: 'seller' },
  },
})
