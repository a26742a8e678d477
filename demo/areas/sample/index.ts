/*
 * Registers the detail page as an opening, without any options.
 */
import { defineArea } from '../../area'

export default defineArea({ openings: { '/pages/detail/detail': {} } })
