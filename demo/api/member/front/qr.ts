/*
 * Lets a member signed in on the phone approve a login on a PC by its QR code.
 */
import type * as calls from '@/api/member/front/qr'
import { refuse, type Answers } from '../../../core'

export default {
  'POST v3/member/front/qr/login/grant': ({ world, data, member }) => {
    const { memberId, tokens } = member()
    // A refresh token is a member's token with `refresh.` in front.
    if (!tokens.includes(data.refreshToken.replace('refresh.', ''))) refuse(255, '登录凭证无效，请重新登录')
    // 0 marks a code that is waiting; an unknown or already granted one is refused.
    if (world.pcLogins.get(data.u) !== 0) refuse(255, '二维码已失效，请刷新后重新扫描')
    world.pcLogins.set(data.u, memberId)
  },
} satisfies Answers<typeof calls>
