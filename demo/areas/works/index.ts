import { defineArea } from '../../area'
import { makeLabels, makeThemes, makeWorks } from './seed'

export default defineArea({
  records: { works: makeWorks, workLabels: makeLabels, workThemes: makeThemes },
  states: {
    'works-closed': {
      about: 'The works zone is switched off',
      run: ({ settings }) => void (settings.video_switch = '0'),
    },
  },
  openings: {
    '/pages/index/information': {},
  },
})
