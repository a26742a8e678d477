import type { Headline } from '@/api/system/front/headlines'
import { linkCallers, openLink, tapOf } from '@/components/deco/links'
import type { DecoLink } from '@/components/deco/types'
import { recordIn } from '@/utils/jsonText'

export const isLink = ({ clickType }: Headline) => Number(clickType) === 2

/** The link's value and ids lie in `urlInfo`; its type, `stageId` and what the backend must allow, on the headline. */
export function followHeadline(headline: Headline, needLogin: () => unknown) {
  const urlInfo = recordIn<Pick<DecoLink, 'url' | 'info'>>(headline.urlInfo) ?? {}
  // For a shop, `info` is its id.
  const link = { ...headline, url_type: headline.urlType, url: urlInfo.url, info: urlInfo.info, urlInfo } as DecoLink
  openLink(linkCallers.regionHeadline, { ...tapOf(link), item: headline }, { needLogin })
}
