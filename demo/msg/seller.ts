/*
 * Accepts three calls with null and keeps nothing of them.
 */
import type { Routes } from '../core'

export default {
  'POST mobile/client/saveClient': () => null,
  'POST mobile/client/delClient': () => null,
  'POST mobile/msg/read': () => null,
} satisfies Routes
