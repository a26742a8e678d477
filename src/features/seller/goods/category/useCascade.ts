import { computed, nextTick, reactive, ref, shallowRef } from 'vue'
import { goodsCategoryGetChildrenList, goodsCategoryList, type GoodsCategory } from '@/api/goods/seller/goodsCategory'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { rowsOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { ALL } from '../choices'

export interface Level {
  id: Id
  name: string
}

const UNCHOSEN: Level = { id: '', name: '请选择' }
const MIN = 3
const DEEPEST = 7

const levelOf = ({ categoryId, categoryName }: GoodsCategory): Level => ({ id: categoryId, name: categoryName })

function categoriesBelow(categoryId: Id | undefined, at: number) {
  if (categoryId === undefined) return rowsOf(goodsCategoryList({ grade: 1 }))
  return rowsOf(goodsCategoryGetChildrenList({ categoryId, isSort: true, childGrade: at + 1, ...ALL }))
}

/** State to choose a path through the platform's categories, level by level. */
export function useCascade(preselected: Id[] = []) {
  /** The categories of each level; undefined until they have loaded. */
  const lists = shallowRef<(GoodsCategory[] | undefined)[]>([])
  const path = shallowRef<Level[]>([])
  /** Whether a tab for the next level follows the path. A preselected path has none. */
  const isOpen = ref(true)
  const current = ref(0)
  const loads = ref(0)
  const tabs = computed(() => (isOpen.value || !path.value.length ? [...path.value, UNCHOSEN] : path.value))
  /** Counts the choices. Responses to requests from before the latest choice are ignored. */
  let choice = 0

  async function load(at: number, parent?: Id) {
    const asked = choice
    loads.value++
    const list = await categoriesBelow(parent, at).catch(sayNothing)
    loads.value--
    if (asked === choice && list) lists.value = Object.assign([...lists.value], { [at]: list })
    return asked === choice
  }

  async function view(at: number) {
    // Wait until the new tab is rendered: `TabPager` cannot slide to it earlier.
    await nextTick()
    current.value = Math.min(at, tabs.value.length - 1)
  }

  /** Resets the choice and loads the path of these category ids. With fewer than two ids, loads the first level. */
  function start(ids: Id[] = []) {
    choice++
    lists.value = path.value = []
    isOpen.value = ids.length < 2
    current.value = 0
    if (ids.length < 2) return void load(0)
    ids.forEach(async (_, at) => {
      if (!(await load(at, ids[at - 1]))) return
      const found = ids.map((id, level) =>
        lists.value[level]?.find(({ categoryId }) => String(categoryId) === String(id)),
      )
      path.value = found.slice(0, [...found, undefined].indexOf(undefined)).map((row) => levelOf(row!))
      void view(Math.max(0, path.value.length - 1))
    })
  }

  function choose(at: number, row: GoodsCategory) {
    if (String(row.isCanUse) === '0') return toast('当前经营类目的资质信息没有上传或已过期，请您尽快更新')
    choice++
    lists.value = lists.value.slice(0, at + 1)
    path.value = [...path.value.slice(0, at), levelOf(row)]
    isOpen.value = at + 1 < DEEPEST
    if (!isOpen.value) return
    void load(at + 1, row.categoryId)
    void view(at + 1)
  }

  /** Returns the path if it is complete: the level in view has no categories, or the path has its maximum length. */
  function confirm() {
    const { length } = path.value
    const inView = lists.value[current.value]
    if (!passes(length < MIN && '最少选择3级分类', length < DEEPEST && !!inView?.length && '请选择到最后一级再提交'))
      return
    return inView || length === DEEPEST ? path.value : undefined
  }

  start(preselected)
  return reactive({
    ...{ lists, path, tabs, current, start, choose, confirm },
    loading: computed(() => loads.value > 0),
    retry: (at: number) => void load(at, path.value[at - 1]?.id),
  })
}

export type Cascade = ReturnType<typeof useCascade>
