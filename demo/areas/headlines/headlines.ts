/*
 * Decides which headlines buyers see and in what form, and applies the result of an audit. Reads
 * by buyers go through shownHeadlines, so a headline that is hidden or has not passed its audit is
 * treated as if it did not exist. The place of a headline comes from its shop if it has one, else
 * from its region code.
 */
import { refuse, sameId, type Ask } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import { fieldsOf, isWithin, passes, pathTo, placeOf } from '../region/places'
import type { Headline } from './records'

export const AUDIT = { pending: 1, refused: 2, passed: 3 }
const SHOPS_LEVEL = 7

export const TAGS = [
  { id: 1, tagName: '墟市资讯' },
  { id: 2, tagName: '惠农政策' },
  { id: 3, tagName: '乡村文旅' },
]

const pathOf = (world: World, { storeId, regionCode = '' }: Headline) =>
  storeId ? placeOf(storeOf(world, storeId)!) : pathTo(regionCode)
/**
 * A platform headline's level is the length of its region path. Shop headlines have a fixed level
 * of their own, however long the path of the shop is.
 */
const levelOf = ({ storeId, regionCode = '' }: Headline) => (storeId ? SHOPS_LEVEL : pathTo(regionCode).length)

/** Returns the headlines (头条) that buyers can see, only those with the requested tag if there is one. */
export const shownHeadlines = ({ world, data }: Ask) =>
  world.headlines
    .filter((row) => row.state === 1 && row.auditState === AUDIT.passed)
    .filter((row) => !data.tagId || sameId(data.tagId, row.tagId))
    .sort((a, b) => a.sort - b.sort)

/** Returns headlines of one region level in the requested areas. With `parents`, only those in one of these regions. */
export const headlinesAt = (ask: Ask, level: unknown, parents: unknown[] = []) =>
  shownHeadlines(ask).filter((row) => {
    const path = pathOf(ask.world, row)
    // An empty list of parents means no restriction; otherwise one matching region is enough.
    const isBelow = !parents.length || parents.some((code) => passes(path, code))
    return levelOf(row) === Number(level) && isBelow && isWithin(path, ask.data)
  })

function buyerRow(ask: Ask, row: Headline) {
  const { auditState: _, failReason: __, ...told } = row
  const path = pathOf(ask.world, row)
  // Looks exactly one level deeper. Shop headlines without a region code have nothing below them.
  const below = row.regionCode ? headlinesAt(ask, levelOf(row) + 1, [row.regionCode]) : []
  return {
    ...told,
    ...fieldsOf(path),
    regionName: row.storeId ? storeOf(ask.world, row.storeId)!.storeName : path.at(-1)?.regionName,
    imgPathUrl: row.imgPath,
    lookNum: row.lookNum > 999 ? '999+' : row.lookNum,
    isHaveChildren: below.length ? 1 : 0,
  }
}

export const buyerRows = (ask: Ask, rows: Headline[]) => rows.map((row) => buyerRow(ask, row))

export function lookAt(ask: Ask, id: unknown) {
  const row = shownHeadlines(ask).find((one) => sameId(one.id, id)) ?? refuse(255, '头条不存在或已下线')
  // Changes the stored record, and does so before the row is built, so the returned count includes
  // this view.
  row.lookNum++
  return buyerRow(ask, row)
}

/**
 * Only a pending headline can be decided. An empty reason passes it and also shows it; a refusal
 * leaves `state` as it was.
 */
export function auditHeadline(row: Headline, reason: string, auditTime: string) {
  if (row.auditState !== AUDIT.pending) refuse(255, '该头条不在待审核状态')
  Object.assign(
    row,
    { auditTime },
    reason ? { auditState: AUDIT.refused, failReason: reason } : { auditState: AUDIT.passed, state: 1 },
  )
}
