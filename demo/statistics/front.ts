/*
 * Accepts two of the app's record calls and answers null without storing anything.
 */
import type { Routes } from '../core'

export default {
  'POST member/behavior/save': () => null,
  'POST activity/record/save': () => null,
} satisfies Routes
