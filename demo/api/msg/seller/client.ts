import type { Routes } from '../../../core'

export const untyped = {
  'POST v3/msg/seller/mobile/client/saveClient': () => null,
  // Refuses a call without a login: the app must send it before the logout.
  'POST v3/msg/seller/mobile/client/delClient': (call) => void call.member(),
} satisfies Routes
