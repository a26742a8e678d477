import { shopType } from '@/features/seller/shared/shop'

/** Returns the part of the platform's library from which this type of shop can import goods. */
export const belongStoreType = () => (shopType() === 2 ? 1 : 2)
