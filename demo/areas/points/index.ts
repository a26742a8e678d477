import { defineArea } from '../../area'

export default defineArea({
  records: { pointsLogs: () => [] },
  openings: {
    '/standard/point/index/index': {},
  },
})
