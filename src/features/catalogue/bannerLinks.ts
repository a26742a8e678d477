/*
 * Turns a category banner into a tap and passes it to the shared link opener with a rule table of
 * its own. The table starts from the renderer's rules, and entries written after the spread
 * replace those of the same name. Some of them come from other callers, others read the shop or
 * region record in the link's value.
 */
import { linkCallers, openLink, type LinkRules } from '@/components/deco/links'
import { openWebLink } from '@/components/deco/webLinks'
import type { Page } from '@/platform/page'
import type { Banner } from './rules'
import { askLogin } from '@/utils/loginGate'

const { renderer, banner, pager } = linkCallers
const { goods, live, svideo }: LinkRules = banner.rules

/** Link rules of category banners, which belong to no shop. `link_value` can be the record of a shop or region. */
const rules: LinkRules = {
  ...renderer.rules,
  url: { run: (tap, place, chain) => openWebLink(tap, place, chain, '') },
  category: { to: '/standard/product/list', query: ({ info }) => ({ categoryId: info.categoryId }) },
  goods,
  live,
  svideo,
  spreader_center: pager.rules.spreader_center,
  store: { to: '/standard/store/shopHomePage', query: ({ value }) => ({ vid: value?.storeId }), needs: 'vid' },
  webShop: { to: '/standard/store/shopHomePage', query: ({ value }) => ({ vid: value?.storeId }), needs: 'vid' },
  putong_active: { to: '/region/active/index/index', query: ({ value }) => ({ active_id: value?.seckillId }) },
  cunxu: {
    to: '/region/active/village_market/index',
    // `showLevel` is sent under two names: level 2 gives `showLevel=2` and also `type=2`.
    query: ({ value }) => ({
      showLevel: value?.showLevel,
      indexMark: value?.indexMark,
      decoId: value?.decoId,
      type: value?.showLevel,
    }),
  },
}
// The spread made a new object, so deleting here leaves the renderer's table as it is. Banners of
// these types then open nothing.
for (const foreign of ['xuri_active', 'ad_active', 'zozorazor', 'zhaogong']) delete rules[foreign]

/** Opens the target of a category's banner. A banner without a link opens nothing. */
export function clkSwiper(one: Banner, page: Page) {
  // `info` may be null or absent. The empty object lets the line below and the rules read its
  // fields without throwing.
  const info = one.info ?? {}
  const { defaultProductId, seckillId } = info
  const tap = {
    type: one.link_type,
    value: one.link_value,
    productId: defaultProductId,
    seckillId,
    info,
    link: one,
    item: {},
  }
  // The login gate receives the banner's page as the place to return to.
  openLink({ rules }, tap, { needLogin: () => askLogin({ returnTo: page }) })
}
