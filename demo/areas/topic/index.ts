/*
 * Registers the topic page, opened with the tea topic, 22.
 */
import { defineArea } from '../../area'

export default defineArea({
  openings: {
    '/pages/index/topic': { query: 'id=22' },
  },
})
