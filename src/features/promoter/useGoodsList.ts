import { reactive, ref, watch, type Ref } from 'vue'
import { spreaderGoodsList, spreaderGoodsSearchList, type PromotedGoods } from '@/api/spreader/front/spreaderGoods'
import { spreaderStoreEdit } from '@/api/spreader/front/spreaderStore'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { usePagedList } from '@/utils/pagedList'
import { accepted, dataOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { unsized } from './zone'

/** `turned` is the sort code while the arrow points down. Price and commission share the state of the arrow. */
export const SORTS = [
  { label: '综合', code: 0 },
  { label: '销量', code: 1 },
  { label: '价格', code: 2, turned: 3 },
  { label: '佣金', code: 4, turned: 5 },
].map((sort, value) => ({ ...sort, value }))

export type GoodsList = ReturnType<typeof useGoodsList>

/** Lists goods to promote. With `adds`, the member can add them to their own shop, and filter them by label. */
export function useGoodsList(adds: boolean, goodsName: Ref<string>) {
  const page = usePage()
  const current = ref(0)
  const isRotate = ref(false)
  const labelId = ref<Id>()
  let sort = 0

  const list = usePagedList(unsized(spreaderGoodsSearchList), {
    immediate: false,
    query: () => ({ sort, labelId: (adds && labelId.value) || undefined, goodsName: goodsName.value || undefined }),
  })
  page.on('show', () => void (list.rows.length && list.refresh()))
  const labels = useLoad(
    async () => (await dataOf(spreaderGoodsList({ pageSize: 20 })).catch(sayNothing))?.labelList ?? [],
    { fill: ([first]) => changeLab(first?.labelId) },
  )

  const isCheck = ref(false)
  const checkAll = ref(false)
  const ticked = reactive(new Set<Id>())
  const added = reactive(new Set<Id>())
  const isJoined = (row: PromotedGoods) => !!row.isJoinStore || added.has(row.spreaderGoodsId)
  const countTicks = () => (checkAll.value = ticked.size > 0 && ticked.size === list.rows.length)
  watch(() => list.rows.length, countTicks)

  function reload() {
    page.scrollTo(0)
    void list.reload()
  }
  watch(goodsName, reload)

  function changeNav(at: number) {
    if (isCheck.value) return
    const { code, turned } = SORTS[at]
    current.value = at
    if (turned) isRotate.value = !isRotate.value
    sort = turned && isRotate.value ? turned : code
    reload()
  }

  function changeLab(id?: Id) {
    if (isCheck.value && list.rows.length) return
    labelId.value = id
    reload()
  }

  function setBatch(on: boolean) {
    if (on !== isCheck.value) current.value = on ? -1 : 0
    isCheck.value = on
    checkAll.value = false
    ticked.clear()
  }

  function tick(row: PromotedGoods) {
    if (isJoined(row)) return
    if (!ticked.delete(row.spreaderGoodsId)) ticked.add(row.spreaderGoodsId)
    countTicks()
  }

  function tickAll() {
    checkAll.value = !checkAll.value
    if (!checkAll.value) ticked.clear()
    else for (const row of list.rows) if (!isJoined(row)) ticked.add(row.spreaderGoodsId)
  }

  const addToOwn = useSubmit(
    async (ids: Id[]) => {
      if (!ids.length) return toast('请选择商品')
      toast((await accepted(spreaderStoreEdit({ spreaderGoodsIds: ids.join(','), isCollect: true }))).msg)
      ids.forEach((id) => added.add(id))
      // Adding a single row keeps the other rows ticked.
      const ended = ids.filter((id) => ticked.delete(id))
      if (ended.length && !ticked.size) setBatch(false)
      else countTicks()
    },
    { each: (ids) => ids.join() },
  )

  const batch = { isCheck, checkAll, ticked, setBatch, tick, tickAll }
  return reactive({ list, labels, labelId, current, isRotate, changeNav, changeLab, isJoined, addToOwn, ...batch })
}
