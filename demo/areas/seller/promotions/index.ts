import { defineArea } from '../../../area'

export default defineArea({
  openings: { '/seller_activity/index': { side: 'seller' } },
})
