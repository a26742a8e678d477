/*
 * Sets up the empty claim list and a `fair` hook, whose page redirects the browser to `FAIR_LINK`.
 */
import { defineArea } from '../../area'
import { FAIR_LINK } from './envelope'

export default defineArea({
  records: { coinClaims: () => [] },
  hooks: {
    fair: {
      about: `Opens a fair’s link with a red envelope that contains coins: ${FAIR_LINK}`,
      run: () => Buffer.from(`<!doctype html><script>location.replace('${FAIR_LINK}')</script>`),
    },
  },
})
