/*
 * Runs the quote form for one match item. The item id comes from the page's query; without a
 * usable one, loading and submitting both stop with the same message. An earlier quote is filled
 * into the form, `quoteMessage` checks the input against the loaded context, and the quote is sent
 * after confirmation. Loading again then brings in the backend's view of it.
 */
import { computed, reactive } from 'vue'
import type { QuoteContext } from '@/api/zozorazor/matchmaker'
import { mmQuoteDetail, mmQuoteSubmit } from '@/api/zozorazor/mm'
import { usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import { failsWith, malformed, OFFLINE, tell } from '../shared/client'
import { fails, sendOnce, usableId, useConfirmedSubmit } from '../shared/steps'
import { fmtMoney } from '../shared/texts'
import { quoteMessage } from './rules'

const MAX_ITEMS = 6
const NO_ITEM = '缺少匹配项参数'

export const itemOptions = ['前期沟通', '资料核实', '牵线撮合', '安排见面', '现场陪同', '后续跟进'].map((label) => ({
  value: label,
  label,
}))

export function useQuote() {
  const itemId = usableId(usePage().query.itemId)
  const form = reactive({ fee: '', days: '30', items: ['资料核实', '牵线撮合', '安排见面'], remark: '' })
  const load = useLoad(
    async (): Promise<QuoteContext> => (itemId ? dataOf(mmQuoteDetail({ itemId }), {}) : malformed(NO_ITEM)),
    {
      report: failsWith('报价详情加载失败', OFFLINE),
      // Only values that the backend has replace the defaults, so a new quote keeps 30 days and
      // the three preset items. The items are copied to keep the form's array apart from the
      // loaded one.
      fill({ quoted, quoteAmt, serviceDays, serviceItems, remark }) {
        if (quoted && quoteAmt) form.fee = String(quoteAmt)
        if (serviceDays) form.days = String(serviceDays)
        if (serviceItems?.length) form.items = [...serviceItems]
        if (remark) form.remark = remark
      },
    },
  )
  const context = computed((): QuoteContext => load.data ?? {})

  // The limit rises to the current count if that is above 6. A loaded quote with 8 items can thus
  // be cut down to 7, which a fixed limit would refuse.
  function chooseItems(items: string[]) {
    if (items.length > Math.max(MAX_ITEMS, form.items.length)) toast('最多选择 6 项')
    else form.items = items
  }

  // The dialog opens only once all checks pass, and its answer decides whether the second function
  // sends.
  const submit = useConfirmedSubmit(
    () =>
      passes(!itemId && NO_ITEM, quoteMessage(form, context.value)) &&
      modal({
        title: '确认提交报价',
        content: `服务费 ${fmtMoney(form.fee)}，服务周期 ${Number(form.days)} 天。提交后推送用户确认。`,
      }),
    async () => {
      const quote = {
        itemId,
        quoteAmt: Number(form.fee),
        serviceDays: Number(form.days),
        serviceItems: form.items,
        promiseJson: null,
        validUntil: null,
        remark: form.remark.trim(),
      }
      // `quoteTime` is passed as a function, so that it is read from the data loaded at that
      // moment and not from a value captured before sending.
      await sendOnce(
        'ly_quote',
        itemId,
        () => mmQuoteSubmit(quote),
        load,
        () => load.data?.quoteTime,
      )
      void tell('报价已提交', '平台将在 1 个工作日内完成合规审核，通过后推送用户确认。')
      // Starts without waiting for the message above to be closed.
      void load.reload()
    },
    fails('报价提交失败'),
  )

  return { load, form, chooseItems, submit }
}
