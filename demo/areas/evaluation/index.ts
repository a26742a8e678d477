import { defineArea } from '../../area'
import { makeReviews } from './seed'

export default defineArea({
  records: { reviews: (world) => makeReviews(world.goods) },
})
