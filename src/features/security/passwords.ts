import {
  memberPasswordAddLoginPwd,
  memberPasswordAddPayPwd,
  memberPasswordEditLoginPwd,
  memberPasswordEditPayPwd,
  type SmsProof,
} from '@/api/member/front/memberPassword'
import { changeMember, notePayPassword } from '@/features/account/memberRecord'
import type { Answer } from '@/utils/request'

/** What a page does for its `source`. `Proof` is what shows that the member may. */
interface Purpose<Proof> {
  title: string
  send(proof: Proof, password: string): Promise<Answer>
  done?(): void
}

const addPayPwd = (proof: SmsProof, payPwd: string) => memberPasswordAddPayPwd({ ...proof, payPwd })

export const bySmsCode = new Map<string, Purpose<SmsProof>>([
  [
    'set_login',
    {
      title: '设置登录密码',
      send: (proof, loginPwd) => memberPasswordAddLoginPwd({ ...proof, loginPwd }),
      done: () => changeMember({ hasLoginPassword: 1 }),
    },
  ],
  [
    'set_pay',
    {
      title: '设置支付密码',
      send: addPayPwd,
      done: notePayPassword,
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
