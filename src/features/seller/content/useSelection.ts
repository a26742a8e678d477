/*
 * Manages the selection of works for one batch action and carries the action out. `operation`
 * holds the open action, and the selectable and chosen ids are computed from it, the rows of the
 * list and the ticks. `start` runs the action at once or first asks for a reason, after which
 * `run` is called with the text.
 */
import { computed, ref } from 'vue'
import { shopWorkDelMulti, shopWorkUpdateState, type ShopWork } from '@/api/video/seller/video'
import { withChoice } from '@/components/controls/types'
import { modal, toast } from '@/platform/ui'
import type { PagedList } from '@/utils/pagedList'
import { accepted } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { OPERATIONS, TOAST_OPTIONS, type Operation } from './rules'

/** Selects works for a batch action. Works that do not allow the action cannot be selected. */
export function useSelection(list: Pick<PagedList<ShopWork>, 'rows' | 'refresh'>) {
  const operation = ref<Operation>()
  const ticked = ref<Id[]>([])
  const asksReason = ref(false)

  const isSelectable = (work: ShopWork) => !!operation.value && OPERATIONS[operation.value](work)
  const selectable = computed(() => list.rows.filter(isSelectable).map(({ videoId }) => videoId))
  // Ticks are filtered by the current rows, so a work that has gone or no longer allows the action
  // is not sent, even if its tick remains.
  const chosen = computed(() => selectable.value.filter((videoId) => ticked.value.includes(videoId)))
  // The first condition keeps an empty list from counting as fully chosen, since 0 equals 0.
  const allChosen = computed(() => !!chosen.value.length && chosen.value.length === selectable.value.length)

  /** Starts a selection for this batch action, or ends the selection that is already open. */
  function choose(next?: Operation) {
    ticked.value = []
    operation.value = operation.value ? undefined : next
  }

  const tick = ({ videoId }: ShopWork) => (ticked.value = withChoice(ticked.value, videoId))
  const tickAll = () => (ticked.value = allChosen.value ? [] : selectable.value)

  const run = useSubmit(async (shelvesRemark: string) => {
    // The word and the ids are read before the dialog opens, so the request concerns what was
    // chosen at that moment.
    const word = operation.value
    const videoIdList = chosen.value.join()
    if (!videoIdList) return toast(`请选择要${word}的作品`)
    if (word === '下架' && !shelvesRemark) return toast('请输入下架理由')
    if (!(await modal({ title: word, about: `已选${chosen.value.length}件`, content: `是否确定${word}?` }))) return
    const call =
      word === '删除'
        ? shopWorkDelMulti({ videoIdList })
        : shopWorkUpdateState({ videoIdList, isShow: word === '上架', shelvesRemark })
    // If `accepted` throws, the lines below are skipped and the ticks and the reason dialog stay
    // as they were.
    toast((await accepted(call)).msg, TOAST_OPTIONS)
    asksReason.value = false
    ticked.value = []
    // After a deletion the selection stays open for more works; the other actions end it.
    if (word !== '删除') operation.value = undefined
    void list.refresh({ whole: true })
  })

  const start = () => (operation.value === '下架' ? (asksReason.value = true) : run(''))

  return { operation, asksReason, chosen, allChosen, isSelectable, choose, tick, tickAll, start, run }
}
