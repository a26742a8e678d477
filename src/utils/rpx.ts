/** A size in rpx for a style binding. */
export const rpx = (size: number) => `${size / 100}rem`

/** The same in pixels, for drawing and measuring. */
export const rpxToPx = (size: number) =>
  (size / 100) * (parseFloat(getComputedStyle(document.documentElement).fontSize) || 50)
