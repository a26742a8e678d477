/*
 * Tests the invoice rules: which tax numbers are valid, which fields each kind of form shows and
 * sends, and what the order confirmation receives. The kinds differ by person or company and by
 * `invoiceType`.
 */
import { expect, test } from 'vitest'
import { chosenInvoice, emptyForm, fieldsOf, invoiceFields, isTaxCode, taxCodeText } from './rules'

test.each([
  ['91331124MA2E1A2B3C', true],
  ['0091331124MA2E1A2B3C', true],
  ['91331124ma2e1a2b3c', false],
  ['91331124MA2E1A2B3I', false],
  ['9133112MA2E1A2B3C4', false],
  ['', false],
])('the tax number "%s" is valid: %s', (text, valid) => expect(isTaxCode(text)).toBe(valid))

test('a tax number can be typed in lower case or pasted with spaces', () => {
  expect(isTaxCode(taxCodeText('9133 1124 ma2e 1a2b 3c'))).toBe(true)
})

const common = ['invoiceContent', 'invoiceTitle', 'invoiceType', 'isDefault', 'titleType']
const ofCompany = [...common, 'invoiceTaxType', 'taxCode']

// A person's invoice is sent with `invoiceType` 1 even if the form's kind says 2.
test.each([
  [
    { isCompany: false, invoiceType: 2 },
    2,
    [...common, 'receiverEmail'],
    { titleType: 1, invoiceType: 1, invoiceTitle: 'personTitle' },
  ],
  [
    { isCompany: true, invoiceType: 1 },
    3,
    [...ofCompany, 'receiverEmail'],
    { invoiceTitle: 'companyName', receiverEmail: 'companyEmail' },
  ],
  [
    { isCompany: true, invoiceType: 2 },
    9,
    [
      ...ofCompany,
      'registerAddr',
      'registerPhone',
      'bankName',
      'bankAccount',
      'receiverName',
      'receiverMobile',
      'receiverAddress',
    ],
    { invoiceTaxType: 2, receiverMobile: 'receiverMobile' },
  ],
] as const)('the form for %j has %i fields, and only their values are sent', (kind, count, sent, expected) => {
  const form = emptyForm()
  // Each field holds its own name, so the result shows which field a value was taken from: a
  // company's `receiverEmail` comes from `companyEmail`.
  for (const name of Object.keys(form) as (keyof typeof form)[]) form[name] = name
  const fields = invoiceFields(kind, form, 2, true)
  expect(fieldsOf(kind)).toHaveLength(count)
  expect(Object.keys(fields).sort()).toEqual([...sent].sort())
  expect(fields).toMatchObject({ ...expected, invoiceContent: 2, isDefault: 1 })
})

test.each([false, true])('an incomplete email address is refused (company: %s)', (isCompany) => {
  const email = fieldsOf({ isCompany, invoiceType: 1 }).find(({ label }) => label === '收票邮箱')!
  // A check returns something truthy if it refuses the text, so a valid address passes when no
  // check does.
  expect(['abc', 'qiuyue@example.com'].map((text) => !email.checks?.some((check) => check(text)))).toEqual([
    false,
    true,
  ])
})

test('the order confirmation receives the invoice title of a person and of a company in different fields', () => {
  const title = { invoiceId: 1, invoiceTitle: '甲', invoiceType: 1 }
  expect(chosenInvoice({ ...title, companyName: null }, 1)).toEqual({
    invoice_title: '甲',
    invoice_content: 1,
    invoiceId: 1,
    invoiceType: 1,
  })
  // A company name decides which field is filled. The content is passed on as it came, here as the
  // string '2'.
  expect(chosenInvoice({ ...title, companyName: '乙' }, '2')).toEqual({
    company_name: '乙',
    invoice_content: '2',
    invoiceId: 1,
    invoiceType: 1,
  })
})
