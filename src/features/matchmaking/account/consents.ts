/*
 * Classifies consent records by their numeric type and turns their names and scopes into text for
 * display. The functions work on the record they are given and keep no state.
 */
import type { Consent } from '@/api/zozorazor/records'

const SCOPES: Record<string, string> = { serviceScope: '婚介服务范围', contact: '联系与沟通', meet: '见面协调与安排' }
const PURPOSES: Record<string, string> = { 婚介服务履约与撮合: '婚介服务履约、联系沟通与见面安排' }

const [USER_TERMS, PRIVACY_POLICY, SINGLE_PROMISE, ENTRUST, LY_SERVICE] = [1, 2, 3, 4, 8]

export const isAgreement = ({ consentType }: Consent) => [SINGLE_PROMISE, LY_SERVICE].includes(consentType)
/**
 * Defined by exclusion: ENTRUST and types without a constant here count as authorisations.
 */
export const isAuthorisation = ({ consentType }: Consent) =>
  ![USER_TERMS, PRIVACY_POLICY, SINGLE_PROMISE, LY_SERVICE].includes(consentType)
/**
 * A withdrawn consent may still have a result of 1, so the withdrawal time is checked too.
 */
export const isInForce = ({ consentResult, withdrawAt }: Consent) => consentResult === 1 && !withdrawAt
/** Whether orders in progress depend on this consent. It cannot be withdrawn before they end. */
export const carriesOrders = ({ consentType }: Consent) =>
  [USER_TERMS, PRIVACY_POLICY, SINGLE_PROMISE, ENTRUST].includes(consentType)

export const authorisationName = ({ consentType, consentTypeDesc }: Consent) =>
  consentType === ENTRUST ? '婚介服务补充协议授权' : consentTypeDesc

/**
 * Accepts an object or its JSON text. For example, fields `contact` and `x` without a purpose give
 * "范围：联系与沟通、x；用途：-". A null scope or broken JSON throws inside the `try` and gives an empty text.
 */
export function scopeText(scope: Consent['scope']) {
  try {
    const { fields, purpose }: Exclude<typeof scope, string> & object =
      typeof scope === 'string' ? JSON.parse(scope) : scope
    const names = (fields ?? []).map((code) => SCOPES[code] ?? code).join('、')
    return names || purpose ? `范围：${names || '-'}；用途：${purpose ? (PURPOSES[purpose] ?? purpose) : '-'}` : ''
  } catch {
    return ''
  }
}
