import type { RegionEntry } from '@/api/seller/seller/apply'
import { CHOSEN_REGIONS, NATIONWIDE, type Support } from '@/features/seller/shared/profile/support'

/** A region, or a help store, which has no level. */
export interface Place {
  regionCode: string
  regionName: string
  regionLevel?: number
}

export interface RegionRow extends Place {
  isOpen: boolean
  /** Chosen here: whole, or through rows below it. */
  isCheck: boolean
  /** The saved record names it, whole or in part, and nothing has changed since. */
  isDefaultCheck: boolean
  /** What the saved record chose below it. */
  log: RegionEntry[]
  hasChildren: boolean
  children: RegionRow[]
}

export interface RegionTree {
  rows: RegionRow[]
  checkAll: boolean
}

export const isChosen = (row: RegionRow) => row.isCheck || row.isDefaultCheck

/** Rows for the places below something that is chosen `whole`, or of which `log` was saved. */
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

/** `path` is the tapped row, followed by those above it. */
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

/** Nothing while no place is chosen. */
export function supportOf({ rows, checkAll }: RegionTree): Support | undefined {
  if (checkAll) return { helpRangeType: NATIONWIDE, regionData: [], regionName: [] }
  const regionName = rows.filter(isChosen).map((row) => row.regionName)
  return regionName.length ? { helpRangeType: CHOSEN_REGIONS, regionData: entriesOf(rows), regionName } : undefined
}
