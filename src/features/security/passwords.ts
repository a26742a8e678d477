import {
  memberPasswordAddLoginPwd,
  memberPasswordAddPayPwd,
  memberPasswordEditLoginPwd,
  memberPasswordEditPayPwd,
  type SmsProof,
} from '@/api/member/front/memberPassword'
import { changeMember, notePayPassword } from '@/features/account/memberRecord'
import { modal } from '@/platform/ui'
import type { MemberRecord } from '@/store'
import { isOutcomeUnknown, LoginExpired, reportFailure, type Answer, type Report } from '@/utils/request'

/** Reports a failed password change. If a response was lost, it warns that the new password may already be valid. */
export function usePasswordReport(otherwise: Report = reportFailure): Report {
  let mayHold = false
  return (failure) => {
    mayHold ||= isOutcomeUnknown(failure)
    if (!mayHold || failure instanceof LoginExpired) return otherwise(failure)
    const reason = isOutcomeUnknown(failure) ? '' : `${(failure as Error).message}。`
    const content = `${reason}上次修改没有收到结果，新密码可能已经生效。请先用新密码试一试，再决定是否重新修改。`
    void modal({ title: '提示', content, showCancel: false })
  }
}

/** Texts and requests of a password page for one `source`. `Proof` is an SMS code or the old password. */
interface Purpose<Proof> {
  title: string
  send(proof: Proof, password: string): Promise<Answer>
  done?(): void
  /** Whether the member's record shows that the password is set. */
  holds?(member: Partial<MemberRecord>): boolean
}

const addPayPwd = (proof: SmsProof, payPwd: string) => memberPasswordAddPayPwd({ ...proof, payPwd })

export const bySmsCode = new Map<string, Purpose<SmsProof>>([
  [
    'set_login',
    {
      title: '设置登录密码',
      send: (proof, loginPwd) => memberPasswordAddLoginPwd({ ...proof, loginPwd }),
      done: () => changeMember({ hasLoginPassword: 1 }),
      holds: ({ hasLoginPassword }) => !!hasLoginPassword,
    },
  ],
  [
    'set_pay',
    {
      title: '设置支付密码',
      send: addPayPwd,
      done: notePayPassword,
      holds: ({ hasPayPassword }) => !!hasPayPassword,
    },
  ],
  ['reset_pay', { title: '重置支付密码', send: addPayPwd }],
])

export const byOldPassword = new Map<string, Purpose<string>>([
  [
    'change_login',
    { title: '修改登录密码', send: (oldLoginPwd, loginPwd) => memberPasswordEditLoginPwd({ oldLoginPwd, loginPwd }) },
  ],
  [
    'change_pay',
    { title: '修改支付密码', send: (oldPayPwd, payPwd) => memberPasswordEditPayPwd({ oldPayPwd, payPwd }) },
  ],
])
