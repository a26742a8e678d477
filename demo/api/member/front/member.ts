/*
 * Reads and edits the signed-in member's own record: profile, home address, mobile number check
 * and payment without a password. The edits write straight to the object that `member()` returns.
 * A `freePayAmount` of 0 means that payment without a password is off.
 */
import type * as calls from '@/api/member/front/member'
import { memberCentre, memberInfo, regionCodes } from '../../../areas/account/members'
import { FREE_PAY_LIMITS, prove } from '../../../areas/security/security'
import { refuse, sameId, say, type Answers } from '../../../core'

/**
 * Fields that `updateInfo` writes on the member itself; `gender` is handled apart because it is a
 * number.
 */
const OWN_FIELDS = ['memberNickName', 'memberAvatar', 'memberBirthday', 'memberEmail'] as const

export default {
  'GET v3/member/front/member/getInfo': (call) => memberCentre(call, call.member()),
  'GET v3/member/front/member/memberInfo': (call) => memberInfo(call, call.member()),
  'POST v3/member/front/member/updateAddress': ({ data, member }) => {
    // Replaces the whole home address, so a `detailAddress` left out becomes empty instead of
    // keeping its old text.
    member().home = { ...regionCodes(data), detailAddress: String(data.detailAddress ?? '') }
    return say('保存成功')
  },
  'GET v3/member/front/member/getFreePayInfo': ({ member }) => {
    const { memberId, freePayAmount } = member()
    return freePayAmount ? { id: memberId, amount: freePayAmount } : null
  },
  'POST v3/member/front/member/openFreePay': ({ data, member }) => {
    const own = member()
    // A payment password has to exist before payments can skip it.
    if (!own.payPwd) refuse(255, '请先设置支付密码')
    // The client sends the id of a limit, and the amount comes from the fixed list, so no other
    // amount can be chosen.
    const limit = FREE_PAY_LIMITS.find(({ id }) => sameId(id, data.freePayId)) ?? refuse(255, '免密额度不存在')
    own.freePayAmount = limit.amount
    return say('开通成功')
  },
  'POST v3/member/front/member/closeFreePay': ({ member }) => {
    member().freePayAmount = 0
    return say('已关闭')
  },
  'GET v3/member/front/member/verifyOldMobile': (call) =>
    prove(call, 'memberMobile', call.data.memberMobile, call.data.smsCode),
  'POST v3/member/front/member/updateInfo': ({ data, member }) => {
    const own = member()
    // Sorts each sent field to its place: `memberEmail` goes on the member, `gender` '1' is stored
    // as 1, and a name such as `memberTrueName` goes into `profile` as text. Fields not sent stay
    // as they were.
    for (const [name, value] of Object.entries(data)) {
      const field = OWN_FIELDS.find((one) => one === name)
      if (field) own[field] = String(value)
      else if (name === 'gender') own.gender = Number(value)
      else own.profile[name] = String(value)
    }
    return say('修改成功')
  },
  'GET v3/member/front/member/isBindMobile': ({ member }) =>
    member().memberMobile ? null : refuse(267, '尚未绑定手机号'),
} satisfies Answers<typeof calls>
