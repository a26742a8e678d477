/* What no first screen begins with: one file for all. */
export { default as Lives } from './Lives.vue'
export { default as Match } from './Match.vue'
export { default as Shops } from './Shops.vue'
export { default as TabbedGoods } from './TabbedGoods.vue'
export { default as Videos } from './Videos.vue'
