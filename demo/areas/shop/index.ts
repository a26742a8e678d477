import { defineArea } from '../../area'
import { makeStores } from './seed'

export default defineArea({
  records: { stores: makeStores },
})
