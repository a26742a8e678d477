import { defineArea } from '../../../area'
import { assignTemplates, makeBoundCarriers, makeTemplates } from './seed'

export default defineArea({
  records: { freightTemplates: makeTemplates, boundCarriers: makeBoundCarriers },
  history: assignTemplates,
})
