import { shopType } from '@/features/seller/shared/shop'

/** Which part of the platform's library the shop imports from. */
export const belongStoreType = () => (shopType() === 2 ? 1 : 2)
