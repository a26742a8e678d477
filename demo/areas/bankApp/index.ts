/*
 * Registers a single knob, `bank-app`, whose one choice is `on`.
 */
import { defineArea } from '../../area'

export default defineArea({
  knobs: { 'bank-app': { about: "Runs the app inside the bank's app", choices: ['on'] } },
})
