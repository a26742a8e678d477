/*
 * Binds an Alipay account to the signed-in member, as an account for withdrawals.
 */
import type * as calls from '@/api/member/front/alipayAuth'
import { accountsOf } from '../../../areas/wallet/withdrawal'
import { refuse, type Answers } from '../../../core'

export default {
  'POST v3/member/front/alipayAuth/authAdd': (call) => {
    const { world, data } = call
    const { memberId, profile, memberNickName } = call.member()
    if (!data.authCode) refuse(255, '授权码无效')
    // The old `ALIPAY` accounts are picked from the member's own, then dropped by object identity,
    // so a second authorisation replaces the first instead of adding to it.
    const replaced = accountsOf(call).filter((one) => one.accountCode === 'ALIPAY')
    world.cashAccounts = world.cashAccounts.filter((one) => !replaced.includes(one))
    world.cashAccounts.push({
      accountId: world.newId(),
      memberId,
      accountCode: 'ALIPAY',
      accountNumber: `2088${data.authCode.slice(-8)}`,
      accountName: profile.memberTrueName ?? memberNickName,
    })
  },
} satisfies Answers<typeof calls>
