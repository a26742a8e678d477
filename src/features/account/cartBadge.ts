export { getCartNum } from '@/utils/cartBadge'
