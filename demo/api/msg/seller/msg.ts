import type { Routes } from '../../../core'

export const untyped = {
  'POST v3/msg/seller/mobile/msg/read': () => null,
} satisfies Routes
