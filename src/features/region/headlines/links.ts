import type { Headline } from '@/api/system/front/headlines'
import { linkCallers, openLink, tapOf } from '@/components/deco/links'
import type { DecoLink } from '@/components/deco/types'
import { recordIn } from '@/utils/jsonText'

export const isLink = ({ clickType }: Headline) => Number(clickType) === 2

/** The link's address and ids are in `urlInfo`, everything else is in the headline itself. */
export function openHeadlineLink(headline: Headline, needLogin: () => unknown) {
  const urlInfo = recordIn<Pick<DecoLink, 'url' | 'info'>>(headline.urlInfo) ?? {}
  // In the link to a shop, `info` is the shop's id instead of an object.
  const link = { ...headline, url_type: headline.urlType, url: urlInfo.url, info: urlInfo.info, urlInfo } as DecoLink
  openLink(linkCallers.regionHeadline, { ...tapOf(link), item: headline }, { needLogin })
}
