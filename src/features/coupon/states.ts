/**
 * Codes and labels of a coupon's use states. The codes are strings.
 */
export const UNUSED = '1'

export const USE_STATES = [
  { value: UNUSED, label: '未使用' },
  { value: '2', label: '已使用' },
  { value: '3', label: '已过期' },
]
