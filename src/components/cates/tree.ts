import type { CateNode } from '@/store/modules/register'
import type { Id } from '@/utils/types'

/** A third-level category that a shop has or applied for, with the two categories above it. */
export interface BoundCategory {
  goodsCategoryId1: Id
  goodsCategoryId2: Id
  goodsCategoryId3: Id
}

type Category = Pick<CateNode, 'categoryId' | 'categoryName' | 'grade'> & { children?: Category[] | null }

const GRADES = ['一', '二', '三', '四', '五', '六', '七']
export const gradeName = (grade: number) => (GRADES[grade - 1] ? `${GRADES[grade - 1]}级类目` : String(grade))

/** Turns the backend's categories into a tree to tick. The shop's own categories (`bound`) start ticked and open. */
export function cateTree(categories: Category[], bound: BoundCategory[] = []): CateNode[] {
  const boundIds = ([1, 2, 3] as const).map((level) => new Set(bound.map((row) => `${row[`goodsCategoryId${level}`]}`)))
  const nodes = (rows: Category[], above?: string): CateNode[] =>
    rows.map(({ categoryId, categoryName, grade, children }) => {
      const jid = `${above ? `${above}-` : ''}#${categoryId}#`
      const ticked = boundIds[above ? (grade === 2 ? 1 : 2) : 0].has(String(categoryId))
      const node: CateNode = {
        categoryId,
        categoryName,
        grade,
        jid,
        is_check: ticked,
        is_open: ticked,
        isHidden: false,
      }
      if (grade < 3) node.children = nodes(children ?? [], jid)
      return node
    })
  return nodes(categories)
}

/** Returns the visible rows from top to bottom. `withHidden` adds those that a search has hidden. */
export function shownRows(nodes: CateNode[], withHidden: boolean, rows: CateNode[] = []) {
  for (const node of nodes) {
    if (node.isHidden && !withHidden) continue
    rows.push(node)
    if (node.is_open && node.children) shownRows(node.children, withHidden, rows)
  }
  return rows
}

/** Splits a name at each occurrence of the keyword, ignoring case, so that the keyword can be highlighted. */
export const around = (name: string, keyword: string) =>
  keyword ? name.split(new RegExp(keyword.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'), 'i')) : [name]

/** Returns the path of ids, from the first level down, to each deepest ticked node. */
export const tickedPaths = (nodes: CateNode[], above: Id[] = []): Id[][] =>
  nodes.flatMap((node) => {
    if (!node.is_check) return []
    const path = [...above, node.categoryId]
    const deeper = tickedPaths(node.children ?? [], path)
    return deeper.length ? deeper : [path]
  })

/** Formats paths for the backend: "1-12-123,1-12-124". */
export const pathsText = (paths: Id[][]) => paths.map((path) => path.join('-')).join(',')

const hasTick = (node: CateNode): boolean => !!node.is_check || !!node.children?.some(hasTick)

/** Returns all third-level ids, ticked or not, of each first-level category that has a tick anywhere. */
export function touchedLeaves(tree: CateNode[]) {
  const leaves = tree.filter(hasTick).flatMap((top) => (top.children ?? []).flatMap((middle) => middle.children ?? []))
  return [...new Set(leaves.map(({ categoryId }) => categoryId))]
}

export const sizeOf = (nodes: CateNode[]): number =>
  nodes.reduce((sum, node) => sum + 1 + sizeOf(node.children ?? []), 0)

/** Returns a copy of the tree with only the ticked nodes. */
export const tickedBranches = (nodes: CateNode[]): CateNode[] =>
  nodes
    .filter((node) => node.is_check)
    .map((node) => ({ ...node, children: node.children && tickedBranches(node.children) }))

export const tickedAsBound = (tree: CateNode[]): BoundCategory[] =>
  tickedPaths(tree).map(([goodsCategoryId1, goodsCategoryId2, goodsCategoryId3]) => ({
    goodsCategoryId1,
    goodsCategoryId2,
    goodsCategoryId3,
  }))
