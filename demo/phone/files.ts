/*
 * Makes opening or renaming files fail, depending on the `files` knob.
 */
import { knob, offer } from './parts/shell'

if (knob('files') === 'no-app') offer('files', { open: () => Promise.reject({ code: 1 }) })
if (knob('files') === 'move-fails') offer('files', { rename: () => Promise.reject(new Error('move failed')) })
