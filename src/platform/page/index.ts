export {
  parseAddress,
  parseQuery,
  encodeQuery,
  formatAddress,
  givenAddress,
  safeDecode,
  withKeys,
  type Address,
  type Place,
  type Query,
} from './address'
export { bus } from './bus'
export type { Offered } from './events'
export type { RoutePath } from '@/config/pages'
export { renewHistory, savedPlaces } from './history'
export {
  formText,
  MissingQuery,
  usePage,
  pageOrNull,
  sharedPage,
  type Page,
  type ShareCard,
  type ShareTarget,
  type Asker,
  type Content,
} from './page'
export { keepView, loadView, registerViews } from './registry'
export {
  router,
  restorePages,
  closePagesOf,
  holdPages,
  resumePages,
  setHome,
  setInFront,
  setMember,
  setWayOut,
  currentAddress,
} from './router'
export { tabBar, tabItems, type TabItem } from './tabBar'
export { default as MoreButton } from './MoreButton.vue'
export { default as PageHost } from './PageHost.vue'
