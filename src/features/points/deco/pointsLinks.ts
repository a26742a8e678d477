/*
 * Turns the links of the points mall into page addresses. Normal links and the opening picture
 * have their own rule sets, because they carry their ids in different places. Both go through
 * `open`, and a type that has no rule, such as `topic`, leads to no navigation.
 */
import { openLink, tapOf, type LinkCaller, type LinkRules } from '@/components/deco/links'
import type { OpenScreenPicture } from '@/components/deco/openScreen'
import type { DecoLink } from '@/components/deco/types'
import { openBrowserLink } from '@/components/deco/webLinks'

const entryRules: LinkRules = {
  url: { run: ({ value }) => openBrowserLink(value) },
  goods: { to: '/standard/point/product/detail', query: ({ productId, value }) => ({ productId, goodsId: value }) },
  keyword: { to: '/standard/point/search/search', query: ({ value }) => ({ keyword: value }) },
  category: {
    to: '/standard/point/search/good_list',
    query: ({ value, info }) => ({ labelId: value, type: info.labelName }),
  },
}

/** Link rules for the decoration and the labels' banners. */
export const pointsEntry: LinkCaller = { rules: entryRules }

/**
 * Each spread keeps the path of the normal rule and replaces the query, so a changed path has to
 * be edited in one place only.
 */
const openScreen: LinkCaller = {
  rules: {
    ...entryRules,
    goods: { ...entryRules.goods, query: ({ info }) => ({ productId: info.productId }) },
    keyword: {
      ...entryRules.keyword,
      // '大 米' is sent as '%E5%A4%A7%20%E7%B1%B3', whereas a normal link sends the text as it is.
      query: ({ value }) => ({ keyword: encodeURIComponent(value), source: 'search' }),
    },
    category: { ...entryRules.category, query: ({ info }) => ({ labelId: info.labelId, type: info.labelName }) },
  },
}

const open = (caller: LinkCaller, link: DecoLink) => openLink(caller, tapOf(link), { needLogin() {} })

export const openPointsLink = (link: DecoLink) => open(pointsEntry, link)

/** Opens the link of the opening picture (开屏图). Its fields have other names than those of a normal link. */
export const diyNavToOfIntegral = ({ link_type, link_value, info }: OpenScreenPicture) =>
  open(openScreen, { url_type: link_type, url: link_value, info })
