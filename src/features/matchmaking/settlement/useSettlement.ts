/*
 * Loads an order with the reviews already written for it, and sends those still missing. `written`
 * on each review is the shared state: the list load and a successful send both set it, and `open`,
 * `isReviewed` and the unsaved warning follow from it. A submit sends the open reviews one after
 * another and reloads both records 600 ms later.
 */
import { computed, reactive, toRefs } from 'vue'
import type { Opinion } from '@/api/zozorazor/deals'
import { orderDetail, reviewList, reviewSubmit } from '@/api/zozorazor/ly'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { fails, ofOrder, usableId } from '../shared/steps'
import { lyOrderState } from '../shared/texts'
import { REVIEWS } from './rules'

export function useSettlement() {
  const page = usePage()
  const orderId = usableId(page.query.orderId)
  const opinions = reactive(
    REVIEWS.map(({ anonymous }) => ({
      form: { score: 5, tags: [], content: '', anonymous } as Opinion,
      written: undefined as Partial<Opinion> | undefined,
    })),
  )
  page.persistForm(opinions)
  // `toRefs` keeps `form` and `written` linked to `opinions`, so a change made through a review
  // also reaches the object given to `persistForm`.
  const reviews = REVIEWS.map((kind, at) => reactive({ kind, ...toRefs(opinions[at]) }))

  // With an id of 0, `ofOrder` throws before `orderDetail` is called, so no request goes out
  // without a valid order id.
  const load = useLoad(() => dataOf(orderDetail(ofOrder(orderId))), { report: sayNothing })
  const known = useLoad(() => rowsOf(reviewList(ofOrder(orderId))), {
    renews: true,
    report: sayNothing,
    onLoad(all) {
      const own = all.filter(({ mine, reviewId }) => mine === 1 && reviewId)
      // A review that the list lacks keeps its earlier `written`, so one that was just sent does
      // not open again.
      for (const review of reviews)
        review.written = own.find(({ targetType }) => targetType === review.kind.targetType) ?? review.written
    },
  })
  const isReviewed = computed(() => reviews.every(({ written }) => written))
  const isSummary = computed(() => load.data?.orderStatus === lyOrderState.COMPLETED && isReviewed.value)
  /** Reviews that can be written now. Empty while the existing ones first load, and if the order accepts none. */
  const open = computed(() =>
    (known.data || known.failed) && load.data?.canReview !== 0 ? reviews.filter(({ written }) => !written) : [],
  )
  useUnsavedWarning(() => reviews.some(({ written, form }) => !written && (form.content || form.tags.length)))

  const submit = useSubmit(
    async () => {
      const queue = open.value
      // The whole queue is checked before the first request, so an invalid second review also
      // holds back the first. If nothing is open, the last argument supplies the message.
      if (!load.data || !passes(...queue.map(({ kind, form }) => kind.message(form)), !queue.length && '已完成评价'))
        return
      const order = load.data
      for (const review of queue) {
        const { targetType, target } = review.kind
        const sent = { ...review.form, orderId, targetType, targetId: order[target] }
        await duplicateGuard('ly_review', `${orderId}_${targetType}`).send(() => accepted(reviewSubmit(sent)))
        // Set after each response, not after the loop: if the second review fails, the next submit
        // sends only that one.
        review.written = sent
      }
      toast('评价已提交', { icon: 'success' })
      page.timeout(() => Promise.all([load.reload(), known.reload()]), 600)
    },
    { report: fails('评价提交失败') },
  )

  return { orderId, load, known, reviews, open, isReviewed, isSummary, submit }
}
