import { defineArea } from '../../area'
import { FAIR_LINK } from './envelope'

export default defineArea({
  records: { coinClaims: () => [] },
  hooks: {
    fair: {
      about: `Follows the link of a market fair whose red envelope holds coins: ${FAIR_LINK}`,
      run: () => Buffer.from(`<!doctype html><script>location.replace('${FAIR_LINK}')</script>`),
    },
  },
})
