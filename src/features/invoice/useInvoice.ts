/*
 * Lets the buyer pick or add an invoice title and hands the choice to the order confirmation
 * through storage. Both keys are cleared on opening; then the stored titles load and one is
 * preselected. Submitting stores the chosen title, a newly added one, or the answer that no
 * invoice is needed, and then leaves the page. The ids of the first list serve to find a new title
 * whose id did not come back.
 */
import { computed, reactive, ref, toRefs } from 'vue'
import {
  memberInvoiceAdd,
  memberInvoiceDel,
  memberInvoiceList,
  type MemberInvoice,
} from '@/api/member/front/memberInvoice'
import { router, usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { emailMessage, passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import {
  chosenInvoice,
  emptyForm,
  invoiceFields,
  PLAIN,
  SPECIAL,
  taxCodeMessage,
  titleText,
  typeFields,
  type FormKind,
} from './rules'

// The order confirmation reads the buyer's choice from these keys.
const INVOICE = memberStorage('invoice_info')
const IS_NEEDED = memberStorage('is_need_invoice')

const SCROLL_MS = 20
const FORM_TOP = 1000
const LEAVE_MS = 1500

/** State of the page on which the buyer chooses an invoice for an order. */
export function useInvoice() {
  const page = usePage()
  const allowsSpecial = ['true', '1'].includes(page.query.isVatInvoice ?? '')
  storage.remove(INVOICE)
  storage.remove(IS_NEEDED)

  const isNeeded = ref(false)
  const content = ref<1 | 2>(1)
  const chosenId = ref<MemberInvoice['invoiceId']>()
  const isFormOpen = ref(false)
  const kind = reactive<FormKind>({ isCompany: false, invoiceType: PLAIN })
  const form = reactive(emptyForm())
  const isDefault = ref(false)
  /** Ids of the titles that existed when the page opened, to recognise a new one. */
  const known = ref<MemberInvoice['invoiceId'][]>()
  // `toRefs` keeps the fields linked to `kind` and `form`. Spreading the reactive objects
  // themselves would copy their present values, and later typing would not reach the persisted
  // object.
  page.persistForm(
    reactive({ isNeeded, content, chosenId, isFormOpen, ...toRefs(kind), ...toRefs(form), isDefault, known }),
  )

  // Show no error if this fails: the buyer can still add a new invoice title.
  const stored = useLoad(() => rowsOf(memberInvoiceList()), {
    report: sayNothing,
    fill: (all) => {
      // Set once: a reload must not put a new title into `known`, or `addTitle` could no longer
      // recognise it.
      known.value ??= all.map(({ invoiceId }) => invoiceId)
      // A choice that is still in the list stays. Otherwise the default title is taken, then the
      // first one; with an empty list the id becomes undefined.
      const first = titles.value.find((title) => Number(title.isDefault) === 1) ?? titles.value[0]
      chosenId.value = (chosen.value ?? first)?.invoiceId
    },
  })
  const titles = computed(
    () => stored.data?.filter((title) => allowsSpecial || Number(title.invoiceType) !== SPECIAL) ?? [],
  )
  // Undefined once the chosen title is deleted or hidden, although `chosenId` still holds its id.
  // Submitting then asks for a choice.
  const chosen = computed(() => titles.value.find((title) => title.invoiceId === chosenId.value))

  const selectInvoiceContent = () => void (content.value = content.value === 1 ? 2 : 1)

  function changeInvoice({ invoiceId }: MemberInvoice) {
    chosenId.value = invoiceId
    isFormOpen.value = false
  }

  const deleteHistory = useSubmit(
    async ({ invoiceId }: MemberInvoice) => {
      await accepted(memberInvoiceDel({ invoiceIds: invoiceId }))
      stored.data = stored.data?.filter((title) => title.invoiceId !== invoiceId)
      page.opener.emit('invoiceDeleted', invoiceId)
      toast('删除成功！', { icon: 'success' })
    },
    { each: ({ invoiceId }) => invoiceId },
  )

  function createContent() {
    isFormOpen.value = !isFormOpen.value
    page.timeout(() => page.scrollTo(FORM_TOP), SCROLL_MS)
  }

  // Leaves `invoiceType` as it was, because the request for a person uses `PLAIN` regardless.
  function invoiceContent(isCompany: boolean) {
    Object.assign(kind, { isCompany })
    Object.assign(form, { personEmail: '', companyEmail: '' })
  }

  function invoiceType(type: 1 | 2) {
    // Choosing the current type again must not empty the fields already typed.
    if (!allowsSpecial || type === kind.invoiceType) return
    kind.invoiceType = type
    for (const name of typeFields) form[name] = ''
  }

  function left(name: keyof typeof form) {
    if (name === 'taxCode' && !passes(taxCodeMessage(form.taxCode))) form.taxCode = ''
    if ((name === 'personEmail' || name === 'companyEmail') && !passes(emailMessage(form[name]))) form[name] = ''
  }

  async function addTitle() {
    const fields = invoiceFields(kind, form, content.value, isDefault.value)
    const { invoiceTitle, invoiceType } = fields
    // Finds a title that is not in `known` and has the same text and type. If the first list never
    // loaded, `known` is undefined, the comparison with `false` fails and nothing matches, so an
    // older twin is not mistaken for the new title.
    const added = () =>
      stored.data?.find(
        (one) =>
          known.value?.includes(one.invoiceId) === false &&
          titleText(one) === invoiceTitle &&
          Number(one.invoiceType) === invoiceType,
      )?.invoiceId
    const adding = duplicateGuard('invoiceTitle', '', {
      arrived: () => stored.reload().then(() => !!added() || undefined),
    })
    const invoiceId = (await adding.send(() => dataOf(memberInvoiceAdd(fields)), fields)) ?? added()!
    // The name goes under the key for its kind, because `chosenInvoice` writes `company_name` or
    // `invoice_title` depending on `companyName`.
    const title = {
      invoiceId,
      invoiceType,
      ...(kind.isCompany ? { companyName: invoiceTitle } : { invoiceTitle }),
    }
    storage.set(INVOICE, chosenInvoice(title, String(content.value)))
    toast('新增发票成功！', { icon: 'success' })
    return page.leave(undefined, LEAVE_MS)
  }

  const invoiceSubmit = useSubmit(async () => {
    // The open form goes first, since `chosenId` may still hold a title picked before the form was
    // opened.
    if (isNeeded.value && isFormOpen.value) return addTitle()
    if (isNeeded.value && !chosen.value) return toast('请选择发票！')
    if (isNeeded.value) storage.set(INVOICE, chosenInvoice(chosen.value!, content.value))
    else storage.set(IS_NEEDED, false)
    router.back()
  })

  return {
    allowsSpecial,
    isNeeded,
    content,
    titles,
    /** Id of the chosen title, or undefined while the form for a new one is open. */
    ticked: computed(() => (isFormOpen.value ? undefined : chosenId.value)),
    isFormOpen,
    kind,
    form,
    isDefault,
    selectInvoiceContent,
    changeInvoice,
    deleteHistory,
    createContent,
    invoiceContent,
    invoiceType,
    left,
    invoiceSubmit,
  }
}

export type InvoicePage = ReturnType<typeof useInvoice>
