/** Converts a size in rpx (1/750 of the screen's width) for a style binding. */
export const rpx = (size: number) => `${size / 100}rem`
