/*
 * Holds the state of the form that creates or edits a red packet and connects its inputs, loads
 * and submission. The reactive `form` starts from the record of `origin` or blank, and the
 * handlers keep dependent fields consistent when one of them changes. Goods arrive from a picker
 * page through its channel, and their details load afterwards, with `wanted` carrying the chosen
 * specification across that load. Saving leaves the focused input first, then loads missing
 * details, validates, asks for a second look after a correction and finally sends the body to the
 * audit.
 */
import { computed, reactive, ref } from 'vue'
import { sellerGoodsGetGoodsInfo } from '@/api/goods/seller/goods'
import { sellerFairAvailableDates, sellerFairList } from '@/api/promotion/seller/adLottery'
import { router, usePage, type Page } from '@/platform/page'
import { leaveField, toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { sameId } from '@/utils/ids'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { hasJustCorrected, noteCorrection } from '@/utils/taps'
import type { Id } from '@/utils/types'
import { reportAdSaveFailure, useAudit } from '../actions'
import { setParseInt } from '../rules'
import { amountRangeHint, calcMaxAmount, calcMinAmount, formatAmountOnBlur } from './cash'
import { getDefaultFairDates } from './days'
import {
  blankForm,
  bodyOf,
  CASH,
  formOf,
  isTimeEditable,
  onRedPacketTypeChange,
  OWN_COUNT,
  RANDOM_SHARES,
  validateForm,
  type Origin,
} from './form'
import { NO_GOODS, pickedGoods, productOf, withDetails, withValue } from './goods'

type Count = 'cashPacketCount' | 'winnerCount' | 'lotteryRequiredPeople' | 'validitySeconds' | 'productQuantity'

export function usePacketForm(origin: Origin) {
  const page = usePage()
  const { record } = origin
  const form = reactive(record ? formOf(record) : blankForm())
  page.persistForm(form)
  /** Value ids of the specification that the seller has chosen, separated by commas. */
  let wanted = (productOf(form.goods) && form.goods.chosen.join()) || (record?.specValueIds ?? '')
  // The input that the unsaved warning compares. It leaves out the goods' details, which load later.
  const entered = () => [bodyOf({ ...form, goods: { ...NO_GOODS, goodsId: form.goods.goodsId } }, origin), wanted]
  useUnsavedWarning(useChanges(entered).isChanged)
  const hint = ref(form.allocationRule === RANDOM_SHARES ? amountRangeHint(form) : '')

  const fairs = useLoad(() => dataOf(sellerFairList({ current: 1, pageSize: 999 })), { report: sayNothing })
  const fairOptions = computed(() =>
    (fairs.data?.list ?? []).map(({ id, fairName }) => ({ value: id, label: fairName })),
  )
  const days = useLoad(() => rowsOf(sellerFairAvailableDates({ id: form.fairId, fairDates: getDefaultFairDates() })), {
    immediate: !!form.fairId,
    report: sayNothing,
  })

  function onFairChange(fairId: Id) {
    // The id must come from `fairOptions`, otherwise there is no label to read. The name is set
    // before the comparison below, so it is updated even if the fair stays the same.
    form.fairName = fairOptions.value.find(({ value }) => value === fairId)!.label
    if (sameId(fairId, form.fairId)) return
    // Market days belong to one fair, so the chosen days are dropped and the available ones are
    // loaded again for the new id.
    Object.assign(form, { fairId, timeStr: '' })
    void days.reload({ keep: false })
  }

  const details = useLoad(() => dataOf(sellerGoodsGetGoodsInfo({ goodsId: form.goods.goodsId })), {
    immediate: !!form.goods.goodsId,
    report: sayNothing,
    onLoad(goods) {
      // `wanted` is read when the response arrives, so a value chosen in the meantime is
      // respected.
      if (goods.productList?.length)
        return void (form.goods = withDetails(form.goods, goods, wanted, !!record?.productId))
      toast('该商品为散装商品，仅支持选择包装规格商品')
      Object.assign(form, { goods: NO_GOODS, productQuantity: '' })
    },
  })

  const hear = (picker?: Page | null) =>
    picker?.channel.on('goodsSelected', (picked) => {
      // A message without a goods id leaves the current goods untouched.
      if (!picked.goodsId) return
      form.goods = pickedGoods(picked)
      // Must be empty before the reload: `onLoad` would otherwise look for value ids of the former
      // goods in the new ones. The reload itself reads the goods id from `form.goods`, which is
      // why that is assigned first.
      wanted = ''
      void details.reload({ keep: false })
    })
  // A picker may already lie above this page when the form is set up, so it is heard here as well
  // as after `openGoodsSelect`.
  hear(page.above)
  const openGoodsSelect = () => void hear(router.navigate('/seller_packet/goodsSelect'))

  function handleSelectSpecValue(group: number, valueId: string) {
    form.goods = withValue(form.goods, group, valueId)
    wanted = form.goods.chosen.join()
    form.productQuantity = ''
  }

  function setType(type: number) {
    // Cancelled first, so that a late response cannot put goods back into a form whose type has
    // just changed.
    details.cancel()
    Object.assign(form, onRedPacketTypeChange(type))
    hint.value = ''
  }

  function onBaseInfoChanged() {
    if (form.redPacketType !== CASH) return
    hint.value = amountRangeHint(form)
    // Limits depend on total and count. For example, 1.66 to 5.00 fits 10.00 in four packets, but
    // with five the other four need 6.64 of the remaining 5.00.
    if (form.allocationRule !== RANDOM_SHARES || !(form.cashAmountMinimum || form.cashAmountMaximum)) return
    form.cashAmountMinimum = form.cashAmountMaximum = hint.value = ''
    toast('金额/个数已变化，请重新填写单包上下限')
  }

  const toWhole = (field: Count) => (form[field] = setParseInt(form[field]))

  function leaveBase(field: 'cashAmount' | 'cashPacketCount' | 'winnerCount') {
    if (form.redPacketType !== CASH) return
    form[field] = (field === 'cashAmount' ? formatAmountOnBlur : setParseInt)(form[field])
    onBaseInfoChanged()
  }

  function leaveBound(field: 'cashAmountMinimum' | 'cashAmountMaximum') {
    form[field] = formatAmountOnBlur(form[field])
    const before = hint.value
    // The limit that was left determines the other one. The message is split off because the rest
    // is copied into the form.
    const { message, ...bounds } = (field === 'cashAmountMinimum' ? calcMaxAmount : calcMinAmount)(form)
    Object.assign(form, bounds)
    if (message) toast(message)
    hint.value = amountRangeHint(form)
    // Marks a correction only if the seller sees something new. `onSave` then stops once, so that
    // numbers changed by the same tap are not sent unread.
    if (message || hint.value !== before) noteCorrection()
  }

  function onWinnerCountTypeChange(type: number) {
    if (type === form.winnerCountType) return
    form.winnerCountType = type
    if (type !== OWN_COUNT) form.winnerCount = ''
    onBaseInfoChanged()
  }

  function setAllocation(rule: number) {
    form.allocationRule = rule
    if (rule === RANDOM_SHARES) onBaseInfoChanged()
  }

  /** Loads missing details of the goods. Returns whether they contain specifications that the user must choose now. */
  async function hasNewChoice() {
    // Details that are already loaded were on display, so there is no new choice to ask for.
    if (!form.goods.goodsId || details.data) return false
    // `onLoad` fills `form.goods` during this wait, so the groups must be read afterwards.
    await details.getOrLoad().catch(sayNothing)
    return form.goods.specGroups.length > 0
  }

  const sendToAudit = useAudit('/seller_packet/index', 1500)
  const onSave = useSubmit(
    async () => {
      // Leaving the input lets its handler format the value and fill in limits before anything is
      // checked.
      leaveField()
      if (await hasNewChoice()) return toast('请选择商品规格')
      if (!passes(validateForm(form))) return
      if (hasJustCorrected()) return toast(`${hint.value}，请确认后再提交`)
      return sendToAudit(bodyOf(form, origin))
    },
    { report: reportAdSaveFailure },
  )

  return {
    ...{
      form,
      hint,
      fairOptions,
      days,
      details,
      isLocked: !isTimeEditable(origin),
      onFairChange,
      setType,
      setAllocation,
    },
    ...{ openGoodsSelect, handleSelectSpecValue, toWhole, leaveBase, leaveBound, onWinnerCountTypeChange, onSave },
  }
}
