/*
 * Registers the brand page as an opening without further options.
 */
import { defineArea } from '../../area'

export default defineArea({ openings: { '/user_middle/public/brand': {} } })
