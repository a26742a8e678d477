import type { RegionEntry } from '@/api/seller/seller/apply'
import { CHOSEN_REGIONS, NATIONWIDE, type Support } from '@/features/seller/shared/profile/support'

/** A region or a village shop. A shop has its id as `regionCode`, and no level. */
export interface Place {
  regionCode: string
  regionName: string
  regionLevel?: number
}

export interface RegionRow extends Place {
  isOpen: boolean
  /** Whether the whole region is chosen, or the user has chosen rows below it. */
  isCheck: boolean
  /** Whether the saved record contains the region or a part of it, and the user has not changed that. */
  isDefaultCheck: boolean
  /** The saved choice below this row. */
  log: RegionEntry[]
  hasChildren: boolean
  children: RegionRow[]
}

export interface RegionTree {
  rows: RegionRow[]
  checkAll: boolean
}

export const isChosen = (row: RegionRow) => row.isCheck || row.isDefaultCheck

/** Returns rows for the places below a region. `whole`: all of it is chosen. `log`: its saved choice. */
export const regionRows = (places: Place[], log: RegionEntry[], whole: boolean): RegionRow[] =>
  places.map(({ regionCode, regionName, regionLevel }) => {
    const saved = log.find((entry) => String(entry.regionCode) === String(regionCode))
    return {
      regionCode,
      regionName,
      regionLevel,
      isOpen: false,
      isCheck: whole || (!!saved && !saved.children?.length),
      isDefaultCheck: !!saved,
      log: saved?.children ?? [],
      hasChildren: !!regionLevel,
      children: [],
    }
  })

const mark = (row: RegionRow, isCheck: boolean) => Object.assign(row, { isCheck, isDefaultCheck: false, log: [] })

function markAll(rows: RegionRow[], isCheck: boolean) {
  for (const row of rows) markAll(mark(row, isCheck).children, isCheck)
}

const allChecked = (rows: RegionRow[]): boolean => rows.every((row) => row.isCheck && allChecked(row.children))

export function setCheckAll(tree: RegionTree) {
  tree.checkAll = !tree.checkAll
  markAll(tree.rows, tree.checkAll)
}

/** Ticks or unticks `row`. `above` are the regions that contain it, the smallest first. */
export function setCheck(tree: RegionTree, [row, ...above]: RegionRow[]) {
  markAll([row], !row.isCheck)
  for (const parent of above) mark(parent, parent.children.some(isChosen))
  if (!allChecked(tree.rows)) tree.checkAll = false
  else if (!tree.checkAll) setCheckAll(tree)
}

const entriesOf = (rows: RegionRow[]): RegionEntry[] =>
  rows.filter(isChosen).map((row) => {
    const below = entriesOf(row.children)
    return { regionCode: row.regionCode, children: below.length || row.isCheck ? below : row.log }
  })

/** Returns the choice as it is saved, or `undefined` if no place is chosen. */
export function supportOf({ rows, checkAll }: RegionTree): Support | undefined {
  if (checkAll) return { helpRangeType: NATIONWIDE, regionData: [], regionName: [] }
  const regionName = rows.filter(isChosen).map((row) => row.regionName)
  return regionName.length ? { helpRangeType: CHOSEN_REGIONS, regionData: entriesOf(rows), regionName } : undefined
}
