import { defineArea } from '../../area'

export default defineArea({
  records: { complaints: () => [] },
  hooks: { complaints: { about: 'The complaints and reports that were sent', run: ({ world }) => world.complaints } },
  openings: { '/report/index/index': {} },
})
