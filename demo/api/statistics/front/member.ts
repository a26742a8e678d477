/*
 * Accepts behavior records and answers null without storing anything.
 */
import type { Routes } from '../../../core'

export const untyped = {
  'POST v3/statistics/front/member/behavior/save': () => null,
} satisfies Routes
