import type { Routes } from '../../../core'

export const untyped = {
  'POST v3/msg/seller/mobile/client/saveClient': () => null,
  'POST v3/msg/seller/mobile/client/delClient': (call) => void call.member(),
} satisfies Routes
