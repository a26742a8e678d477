import type { HomeAddress } from '@/api/member/front/member'
import type { Address } from '@/platform/page'
import { firstMessage, isBlank } from '@/utils/checks'

/** Row of the personal page, from the platform's settings. */
export interface FieldEntry {
  name: string
  label?: string
  isHide?: boolean
  isRequired?: boolean
  /** The field is read-only. */
  isPlaceholder?: boolean
}

export type MemberData = Record<string, unknown>

export interface Editor {
  limit: number
  placeholder: string
  /** Value of `modifier` in the editor's address, if it is not the field's name. */
  modifier?: string
  /** Used if the platform's settings have no label. */
  label?: string
  input?: 'date' | 'number'
  counts?: boolean
  /** The value must appear neither in an address nor in the storage. */
  secret?: boolean
  tooLong?: string
  check?(value: string): string | false
}

interface Field {
  /** Whether the short view ("默认") also shows the field. */
  usual?: true
  /** Key of the value in the member's record, if it is not the field's name. */
  holder?: string
  /** Formats a value that is not empty. */
  show?(value: unknown): string
  /** A tap on the row opens this editor, the `picker` below, or the page `to`. A field has at most one of them. */
  editor?: Editor
  picker?: 'avatar' | 'gender'
  to?(value: unknown, entry: FieldEntry): Address
}

const ANY_TEXT: Editor = { limit: 50, placeholder: '请输入内容' }
const GENDERS: Record<string, string | undefined> = { 0: '', 1: '男', 2: '女', 保密: '' }
const LEVELS = ['province', 'city', 'district', 'town', 'committee', 'village'] as const

const masked = (fits: RegExp, mask: string) => (value: unknown) => String(value).replace(fits, mask)

function maskedEmail(value: unknown) {
  const [name, domain] = String(value).split('@')
  return domain === undefined ? name : `${name.length > 2 ? name.slice(0, 2) : ''}****@${domain}`
}

function addressText(value: unknown) {
  if (typeof value !== 'object') return String(value)
  const address = value as HomeAddress
  return [...LEVELS.map((level) => address[`${level}Name`]), address.detailAddress].filter(Boolean).join('')
}

const gender: Field = { holder: 'gender', picker: 'gender', show: (value) => GENDERS[String(value)] ?? String(value) }

const password = (holder: string, kind: 'login' | 'pay'): Field => ({
  holder,
  show: (isSet) => (Number(isSet) === 1 ? '******' : ''),
  to: (isSet) =>
    Number(isSet) === 1
      ? `/expackage/account/changePwd?source=change_${kind}&from=middle`
      : `/expackage/account/managePwd?source=set_${kind}&from=middle`,
})

const fields: Record<string, Field> = {
  memberAvatar: { usual: true, picker: 'avatar' },
  memberNickName: {
    usual: true,
    editor: {
      modifier: 'nick',
      label: '昵称',
      limit: 15,
      placeholder: '这么好的你，应该拥有更好的昵称~',
      counts: true,
      tooLong: '请输入15个字以内的昵称',
    },
  },
  memberTrueName: {
    usual: true,
    editor: {
      modifier: 'true',
      label: '真实姓名',
      limit: 10,
      placeholder: '请输入真实姓名',
      counts: true,
      tooLong: '真实姓名最多输入10位',
    },
  },
  memberBirthday: {
    usual: true,
    editor: {
      label: '生日',
      limit: 10,
      placeholder: '请选择生日',
      input: 'date',
      check: (day) => !day && '请选择生日',
    },
  },
  memberMobile: {
    usual: true,
    show: masked(/^(.{3}).{4}(.{4})$/, '$1****$2'),
    // Changing a number needs a code sent to the old one. `source` lets the binding page return here.
    to: (mobile, { label }) =>
      isBlank(mobile)
        ? '/user_middle/public/bindMobile?source=account'
        : `/expackage/account/changeMobile?from=middle&label=${encodeURIComponent(label || '手机号')}`,
  },
  memberEmail: {
    usual: true,
    show: maskedEmail,
    editor: { ...ANY_TEXT, check: (email) => !email.includes('@') && '邮箱不正确' },
  },
  idCardNo: {
    usual: true,
    show: masked(/^(.{6}).+(.{4})$/, '$1********$2'),
    editor: { limit: 18, placeholder: '请输入身份证号', secret: true },
  },
  address: { usual: true, holder: 'defaultAddress', show: addressText, to: () => '/user_middle/user/member_address' },
  unitName: { usual: true, editor: { limit: 50, placeholder: '请输入单位名称' } },
  unitPosition: { usual: true, editor: { limit: 30, placeholder: '请输入单位职务' } },
  gender,
  genderValue: gender,
  age: { show: (age) => `${age}岁`, editor: { limit: 3, placeholder: '请输入年龄', input: 'number' } },
  ageGroup: { editor: { limit: 20, placeholder: '请输入年龄段' } },
  defaultAddress: { show: addressText, to: () => '/expackage/address/list' },
  loginPwd: password('isLoginPwd', 'login'),
  payPwd: password('isPayPwd', 'pay'),
  followStoreNum: { show: (count) => `${count}个`, to: () => '/standard/store/attentionStore' },
}

export const fieldOf = (name: string): Field => fields[name] ?? {}

export const valueOf = (member: MemberData, name: string) => member[name] ?? member[fieldOf(name).holder ?? name]

export function getFieldValue(member: MemberData, name: string) {
  const value = valueOf(member, name)
  return (!isBlank(value) && (fieldOf(name).show ?? String)(value)) || '-'
}

export function opens({ name, isPlaceholder }: FieldEntry) {
  const { editor, picker, to } = fieldOf(name)
  return !isPlaceholder && !!(editor ?? picker ?? to)
}

/** Reads the rows from the platform's setting. Returns undefined if it is not a list. */
export function readEntries(setting: string | null | undefined): FieldEntry[] | undefined {
  try {
    const entries = JSON.parse(setting ?? '')
    return Array.isArray(entries) ? entries.filter((entry) => entry?.name) : undefined
  } catch {
    return undefined
  }
}

export const shownEntries = (entries: FieldEntry[], showAll: boolean) =>
  entries.filter(({ name, isHide }) => !isHide && name !== 'memberName' && (showAll || fieldOf(name).usual))

export const editorOf = (modifier: string) =>
  Object.entries(fields).find(([name, { editor }]) => (editor?.modifier ?? name) === modifier)?.[1].editor ?? ANY_TEXT

/** Returns the reason why a value cannot be saved, if there is one. */
export const problemOf = ({ limit, tooLong, check }: Editor, value: string, isRequired: boolean) =>
  firstMessage(
    isRequired && isBlank(value) && '请填写必填项',
    check?.(value),
    value.trim().length > limit && (tooLong ?? `内容不能超过${limit}个字符`),
  )
