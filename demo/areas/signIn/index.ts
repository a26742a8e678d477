/*
 * Registers the daily sign-in with a default activity and states to switch to. All but the closed
 * state replace the whole activity with one dated relative to today.
 */
import { defineArea } from '../../area'
import type { World } from '../../world'
import { makeActivity } from './activity'

/**
 * With -6, 8, 6 the days run from six days ago to tomorrow, and the six before today are signed
 * in.
 */
const state = (about: string, ...activity: Parameters<typeof makeActivity>) => ({
  about,
  run: (world: World) => void (world.signActivity = makeActivity(...activity)),
})

export default defineArea({
  records: { signActivity: () => makeActivity(-2, 8, 2) },
  states: {
    'sign-bonus': state("Today's sign-in is the seventh in a row and earns the bonus", -6, 8, 6),
    'sign-twenty-days': state('The daily sign-in lasts twenty days. Today is the sixteenth', -15, 20, 4),
    'sign-not-begun': state('The daily sign-in begins in three days', 3, 8, 0),
    'sign-ended': state('The daily sign-in ended yesterday', -8, 8, 3),
    'sign-closed': {
      about: 'There is no daily sign-in',
      // Changes the current activity in place, so its dates and sign-ins stay.
      run: ({ signActivity }) => void (signActivity.isOpen = false),
    },
  },
  openings: { '/standard/signIn/signIn': {} },
})
