import type { Routes } from '../core'

export default {
  // Clicks are counted for the works' owners, who have no page to see them here.
  'POST video/updateGoodsClickNum': () => null,
} satisfies Routes
