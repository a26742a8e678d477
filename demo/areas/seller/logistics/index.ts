import { defineArea } from '../../../area'
import { assignTemplates, makeBoundCarriers, makeTemplates } from './seed'

export default defineArea({
  records: { freightTemplates: makeTemplates, boundCarriers: makeBoundCarriers },
  history: assignTemplates,
  openings: {
    '/seller_logistics/index/index': { side: 'seller' },
    '/seller_logistics/index/add': { side: 'seller', query: 'id=702' },
    '/seller_logistics/index/wlgs': { side: 'seller' },
    '/seller_logistics/index/test_wuliu': { side: 'seller' },
  },
})
