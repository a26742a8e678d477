import { toRaw } from 'vue'
import type { Id } from '@/utils/types'
import { defineStore } from '../define'

/** A shop category from the backend, with its state in the tree. */
export interface CateNode {
  categoryId: Id
  categoryName: string
  grade: number
  /** Ids of the path from the top, such as "#1#-#12#-#123#". */
  jid?: string
  children?: CateNode[]
  is_open?: boolean
  is_check?: boolean
  isHidden?: boolean
  childrenHasKeywords?: boolean
  [field: string]: unknown
}

const same = (a: Id, b: Id) => String(a) === String(b)
const anyTicked = (nodes: CateNode[]) => nodes.some((node) => node.is_check)

/** Calls `change` on each node with that id. Does not search below such a node. */
function changeNodes(nodes: CateNode[], id: Id, change: (node: CateNode) => void) {
  for (const node of nodes) {
    if (same(node.categoryId, id)) change(node)
    else changeNodes(node.children ?? [], id, change)
  }
}

function tickAll(node: CateNode, ticked: boolean) {
  node.is_check = ticked
  node.is_open = ticked
  node.children?.forEach((child) => tickAll(child, ticked))
}

/** Hides the nodes that don't match the keyword. `inMatch`: a parent matches, so all its children are shown. */
function filterNodes(nodes: CateNode[], keyword: string, inMatch = false) {
  const matches = (node: CateNode) => node.categoryName.includes(keyword)
  for (const node of nodes) {
    const { children } = node
    const below = !!children?.some((child) => matches(child) || child.children?.some(matches))
    if (children) node.is_open = below && !!keyword
    if (children && below && node.grade === 2) children.forEach((child) => (child.childrenHasKeywords = true))
    node.isHidden = !!keyword && !below && !matches(node) && !inMatch
    filterNodes(children ?? [], keyword, inMatch || matches(node))
  }
}

function syncTicks(nodes: CateNode[]) {
  for (const node of nodes) {
    if (!node.children?.length) continue
    syncTicks(node.children)
    node.is_check = anyTicked(node.children)
  }
}

/** Changes the raw nodes and returns a new list, because thousands of reactive nodes are too slow. */
function changed(tree: CateNode[], change: (nodes: CateNode[]) => void) {
  const nodes = [...toRaw(tree)]
  change(nodes)
  return nodes
}

/** The category tree in which a shop chooses what it sells. */
export const useRegisterStore = defineStore(() => ({
  cate_list: [] as CateNode[],
  keyword: '',

  SetCate(list: CateNode[]) {
    this.cate_list = list
  },

  SetCatesKeyword(keyword: string) {
    this.keyword = keyword
  },

  /** Adds children that were loaded on demand. */
  HeCate({ categoryId, child }: { categoryId: Id; child: CateNode[] }) {
    this.cate_list = changed(this.cate_list, (nodes) =>
      changeNodes(nodes, categoryId, (node) => (node.children = child)),
    )
  },

  /** Opens or closes a category (`type` "category"), or ticks or unticks it with its children ("check"). */
  ToggleSlide({ categoryId, type }: { categoryId: Id; type: string }) {
    const toggle = (node: CateNode) => {
      if (type === 'category') node.is_open = !node.is_open
      if (type === 'check') tickAll(node, !node.is_check)
    }
    this.cate_list = changed(this.cate_list, (nodes) => changeNodes(nodes, categoryId, toggle))
  },

  ToggleSide(choice: { categoryId: Id; type: string }) {
    console.log('ToggleSide')
    this.ToggleSlide(choice)
  },

  /** Shows the categories that match the keyword, with their parents. An empty keyword shows all categories, closed. */
  FetchAllKeyword(keyword: string) {
    this.cate_list = changed(this.cate_list, (nodes) => filterNodes(nodes, keyword))
  },

  /** Ticks or unticks (`flag`) the category `p1` and its child `p2`. A parent without ticked children gets no tick. */
  selectParentCate({ p1, p2, flag }: { p1: Id; p2: Id; flag: boolean }) {
    const tick = (nodes: CateNode[], id: Id) => {
      for (const node of nodes) {
        if (!same(node.categoryId, id)) continue
        node.is_check = flag
        if (!node.children?.length) continue
        tick(node.children, p2)
        node.is_check = flag && anyTicked(node.children)
      }
    }
    this.cate_list = changed(this.cate_list, (nodes) => tick(nodes, p1))
  },

  /** Ticks exactly those parent categories that have a ticked child. */
  SyncCateCheck() {
    this.cate_list = changed(this.cate_list, syncTicks)
  },
}))
