import { defineArea } from '../../area'
import { makeLives } from './seed'

export default defineArea({ records: { lives: makeLives } })
