/*
 * Holds the rows of the settings page and turns a byte count into a short text.
 */
import type { Address } from '@/platform/page'

/** Rows of the settings page in groups. The row without `to` clears the cache. */
export const menu: { label: string; to?: Address }[][] = [
  [{ label: '个人信息', to: '/user_middle/user/info' }],
  [
    { label: '我的收藏', to: '/expackage/member/collect' },
    { label: '我的足迹', to: '/expackage/member/history' },
    { label: '收货地址', to: '/expackage/address/list' },
  ],
  [{ label: '账号安全', to: '/expackage/account/account' }],
  [
    { label: '关于我们', to: '/user_middle/set/aboutUs' },
    { label: '平台资质与规则 ', to: '/zizhi/index/list' },
    { label: '清除缓存' },
  ],
]

export function formatSize(bytes: number) {
  // The largest power is tried first: 1536 matches only 1 and gives 1.50KB. Below 1024 none
  // matches, so whole bytes are shown.
  const power = [3, 2, 1].find((one) => bytes >= 1024 ** one)
  return power ? `${(bytes / 1024 ** power).toFixed(2)}${'KMG'[power - 1]}B` : `${Math.trunc(bytes)}B`
}
