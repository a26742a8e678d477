import type { Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import type { Id } from '@/utils/types'

/** The topics a member walked through from navigation blocks, as last handed on. */
interface Chain {
  zhuangTiIds?: Id[]
  navigationId?: Id
}

/** Where a widget stands: what its page was opened with, the page's own topic, and the home's when it starts chains. */
export interface TopicPlace {
  isJinGang?: number | boolean
  parentJinGang?: number | boolean
  decoId?: Id
  home_zhuangti_id?: Id
}

/** The query keys that pass a chain on to the next page. */
export type TopicQuery = {
  isJinGang?: number
  zhuangTiIds?: string
  navigationId?: Id
  parentJinGang?: number
}

interface ChainRules {
  /** When the page's own topic joins the chain. */
  joins: 'always' | 'inside a chain' | 'never'
  longest: number
  /** The home's topic starts the chain anew. */
  fromHome: boolean
  /** Without a stored chain only the mark `isJinGang` travels. */
  needsStored: boolean
}

const chainRules = {
  /** Links of the renderer and of its icon pager. */
  link: { joins: 'inside a chain', longest: 4, fromHome: true, needsStored: false },
  /** The search bar and the tabbed lists. */
  list: { joins: 'always', longest: 4, fromHome: true, needsStored: false },
  goodsCard: { joins: 'inside a chain', longest: Infinity, fromHome: false, needsStored: true },
  cartAdd: { joins: 'always', longest: Infinity, fromHome: false, needsStored: true },
  /** Shop and promoter cards. */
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

/** The chain as query keys for a page opened by one of the widgets; empty when the page belongs to none. */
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

/** The chain that a page was opened with, for pages that pass it on unchanged; nothing outside one. */
export const chainOfQuery = ({ isJinGang, zhuangTiIds = '', navigationId = '' }: Query) =>
  Number(isJinGang) ? { isJinGang: 1, zhuangTiIds, navigationId } : undefined

interface Tapped {
  /** Id of the tapped navigation entry; the chain's own otherwise. */
  navigationId?: Id
  /** The tapped block lies in the kingkong zone. */
  kingkong: boolean
  /** The opened page may extend the chain even when this one may not. */
  extendable?: boolean
}

/** The same for a tapped link, which also becomes the chain that later pages find. */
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

/** What a cart add reports of the chain: the fourth topic of a long one, else the last. */
export function cartTopic(place: TopicPlace): { decoId?: Id; navigationId?: Id } {
  const stored = place.isJinGang ? storage.get<Chain>(KEY) : undefined
  if (!stored) return {}
  const ids = topicIds('cartAdd', stored, place)
  return { decoId: ids[3] ?? ids.at(-1), navigationId: stored.navigationId }
}
