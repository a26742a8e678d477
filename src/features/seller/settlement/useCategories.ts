import { computed, shallowRef, toRaw } from 'vue'
import { mobileGoodsCategoryGetCateList } from '@/api/goods/seller/goodsCategory'
import { mobileBindCateGetAptitudeList } from '@/api/seller/seller/bindCate'
import { cateTree, tickedAsBound, touchedLeaves, type BoundCategory } from '@/components/cates/tree'
import { saveBusinessDraft, withEntered, type BusinessForm } from '@/features/seller/shared/profile/business'
import { toast } from '@/platform/ui'
import { useRegisterStore, type CateNode } from '@/store/modules/register'
import { useLoad } from '@/utils/load'
import { Refusal, reportAs, rowsOf } from '@/utils/request'

interface Start {
  draft?: { cate_list: CateNode[]; isWhole: boolean }
  /** The categories of a refused application. */
  bound?: BoundCategory[] | null
}

/** Loads the category tree, and the required documents for each first-level category with a tick. */
export function useCategories(form: BusinessForm, { draft, bound }: Start) {
  const register = useRegisterStore()
  const tree = computed(() => register.cate_list)
  /** All ticked categories. `undefined` until the first tick or a restored draft. */
  const ticked = shallowRef<BoundCategory[]>()
  const isWhole = () => !!draft?.isWhole || !!treeLoad.data
  const setCacheInfo = () => saveBusinessDraft(toRaw(form), toRaw(tree.value), isWhole())

  // Rebuilds the draft's tree, which may have been saved with branches hidden by a search.
  register.SetCate(draft ? cateTree(draft.cate_list, tickedAsBound(draft.cate_list)) : [])
  const treeLoad = useLoad(() => rowsOf(mobileGoodsCategoryGetCateList()), {
    immediate: !draft?.isWhole,
    fill(categories) {
      register.SetCate(cateTree(categories, ticked.value ?? bound ?? tickedAsBound(tree.value)))
      if (draft || ticked.value) changeChks()
    },
    report(failure) {
      if (failure instanceof Refusal && failure.message) toast(`经营类型错误：${failure.message}`, { duration: 700 })
      else reportAs({ title: '经营类型' })(failure)
    },
  })

  async function getZiZhi() {
    const categoryId3s = touchedLeaves(toRaw(tree.value)).join(',')
    return categoryId3s ? rowsOf(mobileBindCateGetAptitudeList({ categoryId3s })) : []
  }
  const documents = useLoad(getZiZhi, {
    immediate: false,
    onLoad(groups) {
      form.picList = withEntered(groups, form.picList)
      setCacheInfo()
    },
    report(failure) {
      reportAs({ title: '经营资质信息' })(failure)
      setCacheInfo()
    },
  })

  let asked = Promise.resolve()
  function changeChks() {
    ticked.value = tickedAsBound(toRaw(tree.value))
    asked = documents.reload()
  }
  // The draft may lack the documents for its last ticks.
  if (draft?.isWhole) changeChks()

  return {
    tree,
    treeLoad,
    ticked,
    search: (keyword: string) => register.FetchAllKeyword(keyword),
    setCacheInfo,
    changeChks,
    /** Waits for the documents of the last tick and returns whether they have loaded. Retries a failed request. */
    async settled() {
      await (documents.failed ? documents.reload() : asked)
      return !documents.failed
    },
  }
}
