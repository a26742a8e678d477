/*
 * Checks the seller's small forms and converts their input for the backend. Each check returns the
 * first message that applies, so the order of its conditions decides what the user reads first, or
 * `undefined` if the form is valid.
 */
import type { CategoryFields } from '@/api/seller/seller/storeCategory'
import { firstMessage, isBlank } from '@/utils/checks'
import { toCents } from '@/utils/money'
import type { Amount } from '@/utils/types'

export const mobileChangeMessage = (form: { oldMobileCode: string; newMobileCode: string; newMobile: string }) =>
  firstMessage(
    (!form.oldMobileCode || !form.newMobileCode) && '请输入验证码',
    form.newMobile.length !== 11 && '请输入11位数手机号',
  )

/**
 * Empty fields come before the comparison, so three empty passwords ask for the current one. A new
 * password equal to the old one passes.
 */
export const passwordChangeMessage = ({
  oldPwd,
  newPwd,
  confirmPwd,
}: Record<`${'old' | 'new' | 'confirm'}Pwd`, string>) =>
  firstMessage(
    !oldPwd && '请输入当前登录密码',
    !newPwd && '请输入新登录密码',
    !confirmPwd && '请输入确认新的登录密码',
    newPwd !== confirmPwd && '新密码与确认密码不一致',
  )

export interface CategoryForm {
  name: string
  sort: string
  shown: boolean
}

export const categoryMessage = ({ name, sort }: CategoryForm) =>
  firstMessage(isBlank(name) && '请输入分类名称', Number(sort) < 0 && '排序值不能小于0')

/**
 * An empty or non-numeric position is sent as 0.
 */
export const categoryFields = ({ name, sort, shown }: CategoryForm): CategoryFields => ({
  innerLabelName: name,
  innerLabelSort: Number(sort) || 0,
  isShow: shown ? 1 : 0,
})

/**
 * Multiplies in whole cents to avoid fractions: 19.9 for 3 years is 1990 × 3 = 5970 cents, or
 * 59.7. A price of 0 gives 0, but a missing price or period gives `undefined`.
 */
export const renewalAmount = (price?: Amount, years?: number) =>
  price === undefined || !years ? undefined : (toCents(price) * years) / 100

/** Restores the escaped tags of an agreement. Other entities stay: an escaped "&" must remain escaped. */
export const agreementMarkup = (content: string) => content.replace(/&lt;/gi, '<').replace(/&gt;/gi, '>')
