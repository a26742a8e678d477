import { computed, reactive, ref, shallowRef } from 'vue'
import { goodsCategoryBottomCategory, goodsCategoryTopCategory } from '@/api/goods/front/category'
import { usePagedList } from '@/utils/pagedList'
import { isOk, isTransient, Refusal, rowsOf } from '@/utils/request'

type TopCategory = Awaited<ReturnType<typeof goodsCategoryTopCategory>>['data'][number]

/** Loads the top categories and, for the selected one, its sub-categories in two levels. */
export function useClassicCategories() {
  const leftData = shallowRef<TopCategory[]>([])
  const currentId = ref<number | string>('')
  const current = computed(() => leftData.value.find(({ categoryId }) => categoryId === currentId.value))

  const rightData = usePagedList(
    async () => {
      const answer = await goodsCategoryBottomCategory({ categoryId1: currentId.value })
      const refusal = new Refusal(answer)
      if (!answer?.data && !isOk(answer) && isTransient(refusal)) throw refusal
      // Even a refusal without rows means that there are no sub-categories.
      return { state: 200, data: answer.data }
    },
    { immediate: false, onBottom: false, read: (data) => ({ rows: data ?? [], hasMore: false }) },
  )

  function changeCate(categoryId: number | string) {
    currentId.value = categoryId
    rightData.reset()
    void rightData.reload()
  }

  async function initData() {
    const data = await rowsOf(goodsCategoryTopCategory())
    if (!data.length) return
    leftData.value = data
    changeCate(data[0].categoryId)
  }

  return reactive({ leftData, currentId, current, rightData, changeCate, initData })
}

export type ClassicCategoriesState = ReturnType<typeof useClassicCategories>
