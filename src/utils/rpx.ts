/** A size in rpx for a style binding. */
export const rpx = (size: number) => `${size / 100}rem`
