/*
 * Words a carrier's face sheet support; only values that convert to 1 count.
 */
import type { PlatformCarrier } from '@/api/system/seller/express'

export const faceSheetText = ({ isSupportFaceSheet }: PlatformCarrier) =>
  `电子面单：${Number(isSupportFaceSheet) === 1 ? '支持' : '不支持'}`
