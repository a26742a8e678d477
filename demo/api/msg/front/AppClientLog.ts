/*
 * Accepts the app's client log and discards it.
 */
import type { Routes } from '../../../core'

export const untyped = {
  'POST v3/msg/front/AppClientLog/saveClient': () => null,
} satisfies Routes
