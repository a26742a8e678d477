import { defineArea } from '../../area'
import { refuse } from '../../core'
import { isOpen } from './money'
import { makeCases } from './seed'
import { caseAmong, currentCases, play, plays, type Play } from './steps'

export default defineArea({
  records: { afterSales: () => [] },
  states: { 'after-sales': { about: 'After-sale cases in every state and of every kind', run: makeCases } },
  hooks: {
    'after-sale': {
      about: `Moves one case, or the newest open one, by a step: ${Object.keys(plays).join(', ')}`,
      fields: { afsSn: '', step: 'agree' },
      run({ world, data }) {
        const cases = currentCases(world)
        const one = caseAmong(cases, data.afsSn || cases.filter(isOpen).at(-1)?.afsSn)
        if (!Object.keys(plays).includes(data.step)) refuse(255, '没有这一步')
        play(world, one, data.step as Play)
        return { afsSn: one.afsSn, state: one.state }
      },
    },
  },
})
