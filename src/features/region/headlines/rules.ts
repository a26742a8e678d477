import { decoVillageMarketHeadLinesList } from '@/api/system/front/decoVillageMarketHeadLines'
import { headlinesList, type Headline } from '@/api/system/front/headlines'
import { storeHeadlinesList } from '@/api/system/front/store'
import type { Query } from '@/platform/page'
import type { Id } from '@/utils/types'
import { codesIn, LEVELS } from '../market/levels'

const TITLES = ['省墟头条', '市墟头条', '区墟头条', '镇墟头条', '居委会头条', '自然村头条', '自然村头条']

const levelTitle = ({ levelType }: Query) => TITLES[Number(levelType) - 1] ?? ''

/** Returns the title of a headline list, or null if the page has no title bar. */
export function listTitle(query: Query) {
  if (query.jumpType === 'wangdian') return '网店头条'
  return query.jumpType === 'shouye' || query.jumpType === 'cunxu' ? levelTitle(query) : null
}

/** Returns the title of a single headline's page. It always has one, because the title bar also has "back". */
export const detailTitle = (query: Query) => levelTitle(query) || listTitle(query) || '头条'

/** Returns the request that loads a list of headlines, and its parameters besides tag and page. */
export function sourceOf(query: Query) {
  const { jumpType, storeId, decoId, indexMark, currentLevel, regionCode, titleType, regionLevel = '' } = query
  const place = { decoId, indexMark, currentLevel: currentLevel || undefined }
  if (jumpType === 'wangdian') return { ask: storeHeadlinesList, sent: { storeId } }
  if (jumpType === 'cunxu')
    return {
      ask: decoVillageMarketHeadLinesList,
      sent: { ...place, regionCode: regionCode || undefined, ...codesIn(query) },
    }
  if (jumpType !== 'shouye') return undefined
  const parentRegionCode = query.parentRegionCode || regionCode || undefined
  return { ask: headlinesList, sent: { ...place, parentRegionCode, titleType, regionLevel } }
}

export const showsRows = ({ currentLevel, jumpType }: Query) => !!currentLevel || jumpType === 'wangdian'

export function areaName({ jumpType, currentLevel }: Query, row: Headline) {
  if (jumpType !== 'shouye') return row.regionName
  const level = LEVELS[Number(currentLevel) - 1]
  return level && row[level.name]
}

export const hasLevelBelow = ({ isShowNext, isHaveChildren }: Headline) =>
  [isShowNext, isHaveChildren].some((flag) => Number(flag) === 1)

export function queryBelow(query: Query, { regionCode }: Headline, tagId: Id) {
  const { jumpType, titleType, decoId, indexMark, regionLevel } = query
  const next = Number(query.levelType) + 1
  const key = LEVELS.slice(0, 5)[next - 2]?.code
  return {
    ...{ jumpType, titleType, tagId, regionCode, decoId, indexMark, regionLevel },
    showLevel: Number(query.showLevel) + 1,
    levelType: next,
    currentLevel: next,
    ...(key && { [key]: regionCode }),
    ...codesIn(query, 5),
  }
}

/** Adds new views to a number of views. A text such as "999+" stays unchanged. */
export const withLooks = (lookNum: Id = 0, more = 0) =>
  Number.isNaN(Number(lookNum)) ? lookNum : Number(lookNum) + more
