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
  hooks: {
    'market-page': { about: 'A page of the market’s site, which leads into both web views', run: marketPage },
  },
})
