import type { InvoiceFields, MemberInvoice } from '@/api/member/front/memberInvoice'
import { narrow, unspaced, type Clean } from '@/components/forms/cleaning'
import { emailMessage, must, type Check } from '@/utils/checks'

export const PLAIN = 1
export const SPECIAL = 2

/** Kind of the new invoice title (发票抬头). Only companies choose an `invoiceType`. */
export interface FormKind {
  isCompany: boolean
  invoiceType: 1 | 2
}

const texts = {
  personTitle: '',
  personEmail: '',
  companyName: '',
  taxCode: '',
  registerAddr: '',
  registerPhone: '',
  bankName: '',
  bankAccount: '',
  receiverName: '',
  receiverMobile: '',
  receiverAddress: '',
  companyEmail: '',
}
export type FormTexts = typeof texts
type FieldName = keyof FormTexts
export const emptyForm = (): FormTexts => ({ ...texts })

// Two characters, six digits, ten characters. The letters I, O, S, V and Z are not used.
const TAX_CODE = /[0-9A-HJ-NP-RTUWXY]{2}\d{6}[0-9A-HJ-NP-RTUWXY]{10}/
export const isTaxCode = (text: string) => TAX_CODE.test(text)
export const taxCodeMessage = must(isTaxCode, '请填写正确的税号！')
/** Removes spaces, and converts to upper case, because phone keyboards start in lower case. */
export const taxCodeText: Clean = (typed) => narrow(unspaced(typed)).toUpperCase()

interface Field {
  name: FieldName
  label: string
  placeholder: string
  required: string
  maxlength?: number
  kind?: 'digits' | 'mobile'
  clean?: Clean
  checks?: Check[]
}

const field = (name: FieldName, label: string, more: Partial<Field> = {}): Field => ({
  name,
  label,
  placeholder: `请输入${label}`,
  required: `请填写${label}！`,
  ...more,
})

/** Trims the email address, because phone keyboards add a space after a suggested one. */
const email = { clean: (typed: string) => typed.trim(), checks: [emailMessage] }

const personal = [
  field('personTitle', '发票抬头', { placeholder: '请填写正确的发票抬头', maxlength: 30 }),
  field('personEmail', '收票邮箱', email),
]
const company = [
  field('companyName', '单位名称', { maxlength: 100 }),
  field('taxCode', '税号', {
    placeholder: '请输入纳税人识别号',
    maxlength: 20,
    clean: taxCodeText,
    checks: [taxCodeMessage],
  }),
]
const special = [
  field('registerAddr', '注册地址', { maxlength: 100 }),
  field('registerPhone', '注册电话', { maxlength: 20, kind: 'digits' }),
  field('bankName', '开户银行', { maxlength: 30 }),
  field('bankAccount', '银行账户', { maxlength: 30, kind: 'digits' }),
  field('receiverName', '收票人', { maxlength: 5 }),
  field('receiverMobile', '收票人电话', { kind: 'mobile', required: '请填写收票电话！' }),
  field('receiverAddress', '收票地址', { maxlength: 100 }),
]
const plain = [field('companyEmail', '收票邮箱', email)]

/** Returns the fields for a kind of title, in their order. */
export const fieldsOf = ({ isCompany, invoiceType }: FormKind) =>
  isCompany ? [...company, ...(invoiceType === SPECIAL ? special : plain)] : personal

/** Fields that are emptied when a company's invoice type changes. */
export const typeFields = [...special, ...plain].map(({ name }) => name)

/** Returns the request that stores the new title. */
export function invoiceFields(
  { isCompany, invoiceType }: FormKind,
  form: FormTexts,
  content: 1 | 2,
  isDefault: boolean,
): InvoiceFields {
  const common = { isDefault: isDefault ? 1 : 0, invoiceContent: content } as const
  if (!isCompany)
    return {
      ...common,
      titleType: 1,
      invoiceType: PLAIN,
      invoiceTitle: form.personTitle,
      receiverEmail: form.personEmail,
    }
  const own = {
    ...common,
    titleType: 2,
    invoiceType,
    invoiceTaxType: invoiceType,
    invoiceTitle: form.companyName,
    taxCode: form.taxCode,
  } as const
  if (invoiceType === PLAIN) return { ...own, receiverEmail: form.companyEmail }
  const { registerAddr, registerPhone, bankName, bankAccount, receiverName, receiverMobile, receiverAddress } = form
  return { ...own, registerAddr, registerPhone, bankName, bankAccount, receiverName, receiverMobile, receiverAddress }
}

export const titleText = ({ invoiceTitle, companyName }: MemberInvoice) => invoiceTitle || companyName || ''

/** Returns the fields of an invoice title that the order confirmation needs. */
export const chosenInvoice = (
  { invoiceId, invoiceTitle, companyName, invoiceType }: MemberInvoice,
  invoice_content: number | string,
) => ({
  ...(companyName ? { company_name: companyName } : { invoice_title: invoiceTitle }),
  invoice_content,
  invoiceId,
  invoiceType,
})
