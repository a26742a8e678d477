/*
 * Registers the demo's promotion records, each under its key in the world with its maker function.
 */
import { defineArea } from '../../area'
import { makeFullDiscounts, makeLabels, makeSeckills } from './platform'
import { makeActivities } from './seed'

export default defineArea({
  records: {
    activities: makeActivities,
    fullDiscounts: makeFullDiscounts,
    seckills: makeSeckills,
    activityLabels: makeLabels,
  },
})
