/*
 * Registers a home tab state that sets the home topic to '99', and one page opening.
 */
import { defineArea } from '../../area'

export default defineArea({
  states: {
    'long-home': {
      about: 'The home tab has 60 blocks with 400 pictures, to measure speed',
      run: ({ settings }) => void (settings.home_topic = '99'),
    },
  },
  openings: {
    '/pages/index/index': {},
  },
})
