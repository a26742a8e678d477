import { defineArea } from '../../area'

export default defineArea({
  records: { shownPrices: () => new Map(), failingSubmits: () => 0 },
  hooks: {
    'fail-submit': {
      about: 'The next submitted order fails while it is being made',
      run: ({ world }) => void (world.failingSubmits += 1),
    },
  },
})
