import { defineArea } from '../../area'
import { makeActivities } from './seed'

export default defineArea({
  records: { activities: (world) => makeActivities(world.goods) },
})
