/*
 * Starts with no complaints and offers a hook that returns those sent since.
 */
import { defineArea } from '../../area'

export default defineArea({
  records: { complaints: () => [] },
  hooks: {
    complaints: { about: 'Shows the complaints and reports that were sent', run: ({ world }) => world.complaints },
  },
  openings: { '/report/index/index': {} },
})
