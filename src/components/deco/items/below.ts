/* Blocks that are rarely at the top of a page. They share this file, which loads only when one of them is drawn. */
export { default as Lives } from './Lives.vue'
export { default as Match } from './Match.vue'
export { default as Shops } from './Shops.vue'
export { default as TabbedGoods } from './TabbedGoods.vue'
export { default as Videos } from './Videos.vue'
