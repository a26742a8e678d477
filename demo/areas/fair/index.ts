/*
 * Sets up the fairs and the states, page openings and hook for trying out the market pages. Both
 * states edit the fairs' lunar dates for today only, and the market's start page opens with a fair
 * on.
 */
import { defineArea } from '../../area'
import { lunarName, makeFairs } from './fairs'
import { marketPage } from './webPage'

export default defineArea({
  records: { fairs: makeFairs },
  states: {
    'market-day': {
      about: 'Today is market day in every town',
      // May add a day that is already listed, which changes nothing for `fairsOn`. Each fair has
      // its own array, so one push affects one town.
      run: ({ fairs }) => fairs.forEach((fair) => fair.lunarDates.push(lunarName())),
    },
    'no-market-day': {
      about: 'Today is no market day in any town',
      // Removes every entry for today, including duplicates, and keeps the other days.
      run: ({ fairs }) =>
        fairs.forEach((fair) => (fair.lunarDates = fair.lunarDates.filter((day) => day !== lunarName()))),
    },
  },
  openings: {
    '/market/index': { state: 'market-day' },
    '/market/share': { query: 'title=古市年货墟&desc=腊月十八开墟&path=/market/index' },
    // Without an address, these two pages are empty. The hook `market-page` opens them with a web page.
    '/market/webview': {},
    '/market/webviewShare': {},
  },
  hooks: {
    'market-page': { about: 'Shows a page of the market’s website that links to both web views', run: marketPage },
  },
})
