/*
 * Collects what the buyer enters for an after-sale application and sends it after a confirmation.
 * `load` brings the order line and the refund for the bought pieces, and `takeMoney` turns that,
 * or a chosen batch, into the starting count and amount. Later changes of the count go through
 * `repricing`. `limit` keeps a refund together with the count it was asked for, so `most` is
 * undefined while the two differ, and `submit` waits for it before it builds the application. A
 * batch of several lines takes precedence over the single line, through `several`.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import {
  afterSaleApplyCountReturnMoney,
  afterSaleApplyGetOrderProductDetail,
  afterSaleApplyGetReturnMoney,
  afterSaleApplySubmit,
  afterSaleDetail,
  type Application,
  type CaseLine,
} from '@/api/business/front/afterSale'
import { orderInfoDetail } from '@/api/business/front/orderInfo'
import { reasonList } from '@/api/system/front/reason'
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { firstMessage } from '@/utils/checks'
import { useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { toCents, twoDecimals } from '@/utils/money'
import { duplicateGuard } from '@/utils/duplicateGuard'
import type { Uploaded } from '@/utils/pictures'
import { accepted, dataOf, isRefusal, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Amount, Id } from '@/utils/types'
import { entryOf, FROM_SERVICE, settleAmount } from './application'
import { productInfos, type Batch } from './batch'
import { isOpen, kind } from './rules'

const CHECK = { duration: 500 }
const BRIEF = { duration: 700 }

/** State of the form for a refund, a return or an exchange. */
export function useApplication() {
  const page = usePage()
  const { orderProductId = '', sourceType } = page.query
  const entry = entryOf(page.query)
  // Decides which count is applied for: the chosen `applyNum` if true, the whole `productNum` of
  // the line if false.
  const sendsGoods = entry.afsType !== kind.REFUND

  const applyNum = ref(1)
  const returnAmount = ref('')
  /** Highest refund for a number of pieces. */
  const limit = shallowRef<{ pieces: number; most: Amount }>()
  const batch = shallowRef<Batch>()
  // Null means that nothing is chosen yet. State 0 is a real choice, so checks must compare with
  // null and not test for a falsy value.
  const goodsState = ref<number | null>(entry.goodsState ?? null)
  const reason = shallowRef<{ reasonId: Id; content: string }>()
  const refundInstructions = ref('')
  const pictures = ref<Uploaded[]>([])
  // `reactive` unwraps the refs, so writing to this object changes the refs themselves. `limit` is
  // not part of it and has to be loaded again after a restore.
  page.persistForm(reactive({ applyNum, returnAmount, batch, goodsState, reason, refundInstructions, pictures }))
  const isEntered = () => !!refundInstructions.value || pictures.value.length > 0
  // No warning if the backend refused to load the goods: the page then shows the refusal, not the form.
  useUnsavedWarning(() => isEntered() && (!!load.data || !isRefusal(load.failure)))

  // A batch with one line gives undefined here and is handled like the single line.
  const several = computed(() => (batch.value && batch.value.batchSelList.length > 1 ? batch.value : undefined))
  // True from the first keystroke until the amount is corrected, so that `submit` can correct an
  // amount whose field has not been left.
  let isTyping = false

  // Sets count, limit and amount together, so `most` is known at once without another request. The
  // count is converted for both, because `most` compares them with `===`.
  function takeMoney({ number, maxReturnMoney }: Batch['refundInfos']) {
    repricing.cancel()
    applyNum.value = Number(number)
    limit.value = { pieces: Number(number), most: maxReturnMoney }
    returnAmount.value = twoDecimals(maxReturnMoney)
    isTyping = false
  }

  async function loadLine() {
    const line = await dataOf(afterSaleApplyGetOrderProductDetail({ orderProductId }))
    const orderProductInfos = productInfos([{ ...line, currNum: line.productNum }])
    return { line, money: await dataOf(afterSaleApplyCountReturnMoney({ orderSn: line.orderSn, orderProductInfos })) }
  }
  const load = useLoad(loadLine, {
    fill({ money }) {
      // Read before `takeMoney`, which overwrites both fields with the highest values.
      const [pieces, typed] = [applyNum.value, returnAmount.value]
      takeMoney(several.value?.refundInfos ?? money)
      if (!page.formRestored) return
      applyNum.value = Math.min(pieces, applyNum.value)
      if (typed) typeAmount(typed)
      // If 2 of 3 pieces were restored, the limit just taken is for 3, so `most` is undefined and
      // the price for 2 must be loaded. A restored batch is priced again in either case.
      if (several.value || most.value === undefined) void repricing.reload()
    },
  })

  async function loadLimit() {
    // Read before the request, so the answer carries the count it was asked for. If the count
    // changes meanwhile, `most` stays undefined instead of showing a refund for the wrong count.
    const [pieces, chosen] = [applyNum.value, several.value]
    if (!chosen)
      return { pieces, most: await dataOf(afterSaleApplyGetReturnMoney({ orderProductId, applyNum: pieces })) }
    const asked = { orderSn: load.data!.line.orderSn, orderProductInfos: productInfos(chosen.batchSelList) }
    const refundInfos = await dataOf(afterSaleApplyCountReturnMoney(asked))
    return { pieces, most: refundInfos.maxReturnMoney, batch: { ...chosen, refundInfos } }
  }
  /** Loads the highest refund. It changes when the shop ships the goods, so it reloads after a refused submit. */
  const repricing = useLoad(loadLimit, {
    immediate: false,
    renews: true,
    onLoad(answer) {
      limit.value = answer
      if (answer.batch) batch.value = answer.batch
      // The amount is only lowered: with a new limit of 30, an entered 50 becomes 30, but 20 stays
      // 20.
      if (toCents(returnAmount.value) > toCents(answer.most)) returnAmount.value = twoDecimals(answer.most)
    },
  })

  function setPieces(wanted: number) {
    const bought = Number(load.data?.money.number)
    if (wanted < 1) toast('不能低于最低申请件数')
    else if (wanted > bought) toast('超过了已购买的最大申请件数', CHECK)
    // With 3 pieces bought, 0 becomes 1 and 5 becomes 3, each after its toast.
    applyNum.value = Math.min(Math.max(1, wanted), bought)
    void repricing.reload()
  }

  // Until a goods state is chosen, the reasons for state 0 are loaded.
  const reasonType = computed(() => entry.reasons[goodsState.value ?? 0])
  const reasons = useLoad(() => rowsOf(reasonList({ type: reasonType.value })))
  // The sync flush starts the reload within the assignment to `goodsState`, not just before the
  // next render.
  watch(reasonType, () => reasons.reload({ keep: false }), { flush: 'sync' })

  function pickGoodsState(state: number) {
    // Another state can have another list of reasons, so the chosen reason is dropped. Tapping the
    // same state again keeps it.
    if (state !== goodsState.value) reason.value = undefined
    goodsState.value = state
  }

  /** Highest refund for the shown number of pieces, or undefined while it loads. */
  const most = computed(() => {
    const known = limit.value?.pieces === applyNum.value ? limit.value.most : undefined
    // Compares with undefined, because a highest refund of 0 is a known value too.
    return known === undefined ? undefined : twoDecimals(known)
  })
  const showsMoney = computed(() => Number(load.data?.line.isShowMoneyAmount) === 1)
  const isEditable = computed(() => showsMoney.value && !sendsGoods && goodsState.value === 1 && !several.value)
  /** Amount that the form shows and submits. */
  const amount = computed(() => (isEditable.value ? returnAmount.value : most.value))

  function typeAmount(text: string) {
    returnAmount.value = text
    isTyping = true
  }

  /** Corrects the typed amount. Returns false if it is not a number. */
  function leaveAmount() {
    // If the correction leaves the amount empty, the flag is already off, and the next `submit`
    // reports the empty amount through `missing`.
    isTyping = false
    returnAmount.value = settleAmount(returnAmount.value, most.value ?? 0)
    if (!returnAmount.value) toast('请输入正确的数字', BRIEF)
    return !!returnAmount.value
  }

  // Call it only after the checks in `submit`: the non-null assertions rely on a chosen reason, a
  // chosen goods state and a known amount.
  const application = (line: CaseLine): Application => ({
    orderSn: line.orderSn,
    afsType: entry.afsType,
    applyReasonContent: reason.value!.content,
    afsDescription: refundInstructions.value,
    applyImage: pictures.value.map(({ path }) => path).join(','),
    productList: (
      several.value?.batchSelList ?? [{ ...line, currNum: sendsGoods ? applyNum.value : line.productNum }]
    ).map(({ orderProductId, currNum }) => ({ orderProductId, afsNum: currNum })),
    goodsState: goodsState.value!,
    finalReturnAmount: amount.value!,
  })

  function leave() {
    if (router.back(sourceType === FROM_SERVICE ? 2 : 1)) return
    // Without a page to go back to, the list opens with state 0 for a refund and 1 otherwise.
    router.redirect({ path: '/expackage/order/returnAndRefundList', query: { state: Number(sendsGoods) } })
  }

  /** Whether the application has arrived. The order's line then has the number of an open case. */
  async function isFiled() {
    const { childOrdersVOS } = await dataOf(orderInfoDetail({ orderSn: load.data!.line.orderSn }))
    const lines = childOrdersVOS.flatMap((shop) => shop.orderProductListVOList)
    // The id from the query is a string, so the id of the line is converted before the comparison.
    const afsSn = lines.find((line) => String(line.orderProductId) === orderProductId)?.afsSn
    // A case number alone is not enough, as the case behind it may no longer be open.
    return !!afsSn && isOpen(await dataOf(afterSaleDetail({ afsSn })))
  }

  const filing = duplicateGuard('afterSale', orderProductId, { arrived: isFiled })

  const submit = useSubmit(async () => {
    if (!load.data || (isEditable.value && isTyping && !leaveAmount())) return
    const missing = firstMessage(
      !reason.value && `请选择${entry.word}原因`,
      goodsState.value === null && '请选择货物状态',
      isEditable.value && !returnAmount.value && '请输入退款金额',
    )
    if (missing) return toast(missing, CHECK)
    if (most.value === undefined) await repricing.getFresh().catch(sayNothing)
    // The price may still be unknown after a failed request, and the buyer may have left the page
    // during it. Both end the submit before the dialog opens.
    if (most.value === undefined || !page.isTop) return
    // Built before the dialog, so the amount that the buyer confirms is the amount that is sent.
    const asked = application(load.data.line)
    const sum = showsMoney.value && entry.afsType !== kind.EXCHANGE ? `¥${asked.finalReturnAmount}` : ''
    if (!(await modal({ title: '提示', content: `确定退款${sum}?` }))) return
    const answer = await page.wait(filing.send(() => accepted(afterSaleApplySubmit(asked)), asked))
    toast(answer?.msg || '申请已提交')
    return page.leave(leave, 0)
  })

  function openBatch({ orderSn }: CaseLine) {
    const own = { orderProductId, currNum: applyNum.value, sel: true }
    const before = batch.value?.batchGoods ?? []
    // Puts this line with its current count in front of the earlier selection, unless several
    // lines are already chosen.
    const batchGoods = JSON.stringify(sendsGoods && !several.value ? [own, ...before] : before)
    router.navigate({
      path: '/expackage/order/batchSel',
      query: { orderSn, orderProductId, isEdit: sendsGoods, batchGoods },
    })
  }

  function takeBatch(chosen: Batch) {
    batch.value = chosen
    takeMoney(chosen.refundInfos)
  }

  return {
    entry,
    sendsGoods,
    load,
    several,
    openBatch,
    takeBatch,
    goodsState,
    pickGoodsState,
    reason,
    reasons,
    applyNum,
    setPieces,
    repricing,
    showsMoney,
    most,
    amount,
    isEditable,
    typeAmount,
    leaveAmount,
    refundInstructions,
    pictures,
    submit,
  }
}
