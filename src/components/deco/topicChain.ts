import type { Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import type { Id } from '@/utils/types'

/** The topic chain: topics (专题) that the member opened one after another, starting from a navigation block. */
interface Chain {
  zhuangTiIds?: Id[]
  navigationId?: Id
}

/** Topic properties of a widget's page. */
export interface TopicPlace {
  /** Whether the page belongs to a chain. */
  isJinGang?: number | boolean
  /** Whether the page's own topic may join the chain. */
  parentJinGang?: number | boolean
  /** The page's own topic. */
  decoId?: Id
  /** The topic on the home tab. It starts a new chain. */
  home_zhuangti_id?: Id
}

/** Query keys that pass the topic chain on to the next page. */
export type TopicQuery = {
  isJinGang?: number
  zhuangTiIds?: string
  navigationId?: Id
  parentJinGang?: number
}

interface ChainRules {
  /** When the page's own topic joins the chain. 'inside a chain': only with `parentJinGang`. */
  joins: 'always' | 'inside a chain' | 'never'
  longest: number
  /** Whether a widget on the home tab starts a new chain. */
  fromHome: boolean
  /** Whether only `isJinGang` is passed on while no chain is stored. */
  needsStored: boolean
}

const chainRules = {
  /** Links on a decorated page (`HomeDeco`) and in its icon pager (`SwipeMenu`). */
  link: { joins: 'inside a chain', longest: 4, fromHome: true, needsStored: false },
  /** The search bar and the tabbed lists. */
  list: { joins: 'always', longest: 4, fromHome: true, needsStored: false },
  goodsCard: { joins: 'inside a chain', longest: Infinity, fromHome: false, needsStored: true },
  cartAdd: { joins: 'always', longest: Infinity, fromHome: false, needsStored: true },
  /** Cards of shops, promoters' goods and search results. */
  otherCard: { joins: 'never', longest: Infinity, fromHome: false, needsStored: true },
} satisfies Record<string, ChainRules>

export type ChainUser = keyof typeof chainRules

const KEY = 'saveJinGang'

function topicIds(user: ChainUser, stored: Chain | undefined, place: TopicPlace): Id[] {
  const { joins, longest, fromHome }: ChainRules = chainRules[user]
  const { decoId = '', home_zhuangti_id, parentJinGang } = place
  if (fromHome && home_zhuangti_id) return [home_zhuangti_id]
  const ids = [...(stored?.zhuangTiIds ?? [])]
  const joinsNow = joins === 'always' || (joins === 'inside a chain' && !!parentJinGang)
  if (joinsNow && ids.length < longest && !ids.includes(decoId)) ids.push(decoId)
  if (['', ','].includes(String(ids.at(-1) ?? ''))) ids.pop()
  return ids
}

/** Returns the query keys that pass the chain to a page opened by a widget. Empty outside a chain. */
export function topicChain(user: Exclude<ChainUser, 'link' | 'cartAdd'>, place: TopicPlace): TopicQuery {
  if (!place.isJinGang) return {}
  const stored = storage.get<Chain>(KEY)
  if (!stored && chainRules[user].needsStored) return { isJinGang: 1 }
  return {
    isJinGang: 1,
    zhuangTiIds: topicIds(user, stored, place).join(','),
    navigationId: stored?.navigationId ?? '',
  }
}

/** Returns the chain in a page's query, to pass it on unchanged. Undefined outside a chain. */
export const chainOfQuery = ({ isJinGang, zhuangTiIds = '', navigationId = '' }: Query) =>
  Number(isJinGang) ? { isJinGang: 1, zhuangTiIds, navigationId } : undefined

interface Tapped {
  /** Id of the tapped navigation entry. Default: the id in the stored chain. */
  navigationId?: Id
  /** Whether the tapped block belongs to the page's main navigation (金刚区). */
  kingkong: boolean
  /** Allows the opened page to extend the chain, even if the current page may not. */
  extendable?: boolean
}

/** Returns the chain's query keys for a tapped link. Also stores the chain for later pages. */
export function handOnTopicChain(place: TopicPlace, { kingkong, extendable, ...tapped }: Tapped): TopicQuery {
  const { home_zhuangti_id, isJinGang, parentJinGang } = place
  if (!home_zhuangti_id && !isJinGang) return {}
  const stored = storage.get<Chain>(KEY)
  const zhuangTiIds = topicIds('link', stored, place)
  const navigationId = tapped.navigationId ?? stored?.navigationId ?? ''
  storage.set(KEY, { zhuangTiIds, navigationId } satisfies Chain)
  const mayExtend = !!home_zhuangti_id || !!parentJinGang || !!extendable
  return {
    isJinGang: 1,
    zhuangTiIds: zhuangTiIds.join(','),
    navigationId,
    parentJinGang: kingkong && mayExtend ? 1 : 0,
  }
}

/** Returns the topic that an add to the cart reports: the chain's fourth, or the last of a shorter chain. */
export function cartTopic(place: TopicPlace): { decoId?: Id; navigationId?: Id } {
  const stored = place.isJinGang ? storage.get<Chain>(KEY) : undefined
  if (!stored) return {}
  const ids = topicIds('cartAdd', stored, place)
  return { decoId: ids[3] ?? ids.at(-1), navigationId: stored.navigationId }
}
