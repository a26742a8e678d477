import { router } from '@/platform/page'
import type { Deco } from './host'
import { tapOf } from './links'
import type { DecoItem, DecoLink, Headline } from './types'

const PUBLISHED = 1
const OPENS_ITSELF = 1
const OPENS_LINK = 2

function linkOf({ urlInfo }: Headline): DecoLink | null {
  if (!urlInfo) return null
  try {
    return JSON.parse(urlInfo)
  } catch {
    return null
  }
}

/**
 * Handles a tap on a notice. A notice with a single headline opens this headline or the notice's link. A regional notice
 * opens the headline at `index` or that headline's link, or with 'all' the list of headlines.
 */
export function toNoticeDetail(deco: Pick<Deco, 'skipTo'>, item: DecoItem, mode: 'detail' | 'all', index?: number) {
  const { publication_type, jump_type, headlinesId, showLevel, info } = item
  if (Number(publication_type) === PUBLISHED) {
    if (Number(jump_type) === OPENS_LINK) deco.skipTo(tapOf(item, item))
    else if (Number(jump_type) === OPENS_ITSELF && mode === 'detail') {
      router.navigate({ path: '/extra/headlines/publishDetail', query: { jumpType: 'shouye', headlinesId } })
    }
    return
  }
  if (mode === 'all') {
    const area = info?.decoVillageMarketAreaList?.[0]
    const level = { showLevel, levelType: showLevel, regionLevel: showLevel, currentLevel: showLevel }
    const indexMark = area ? area.indexMark : info?.indexMark
    const query = { jumpType: 'shouye', titleType: 2, ...level, decoId: area?.decoId, indexMark }
    return void router.navigate({ path: '/extra/headlines/list', query })
  }
  const headline: Headline | undefined = item.leadlist_data?.[index ?? -1]
  if (!headline) return
  const link = linkOf(headline)
  if (link) deco.skipTo(tapOf(link, item))
  else
    router.navigate({
      path: '/extra/headlines/details',
      query: { jumpType: 'shouye', headlinesId: headline.id, levelType: showLevel },
    })
}
