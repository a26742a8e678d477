import { defineArea } from '../../area'
import { lunarName, makeFairs } from './fairs'
import { marketPage } from './webPage'

export default defineArea({
  records: { fairs: makeFairs },
  states: {
    'market-day': {
      about: 'Every town holds its market today',
      run: ({ fairs }) => fairs.forEach((fair) => fair.lunarDates.push(lunarName())),
    },
    'no-market-day': {
      about: 'No town holds its market today',
      run: ({ fairs }) =>
        fairs.forEach((fair) => (fair.lunarDates = fair.lunarDates.filter((day) => day !== lunarName()))),
    },
  },
  openings: {
    '/market/index': { state: 'market-day' },
    '/market/share': { query: 'title=古市年货墟&desc=腊月十八开墟&path=/market/index' },
    // These two open without an address here. The hook `market-page` links to them with one.
    '/market/webview': {},
    '/market/webviewShare': {},
  },
  hooks: {
    'market-page': { about: 'A page of the market’s site, which leads into both web views', run: marketPage },
  },
})
