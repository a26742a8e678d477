/*
 * Lets members bind their video account to a store, cancel that request or undo the binding, with
 * their own phone number as proof. Each change passes through applicant, which yields the member's
 * id, and ends in moveBinding. Binding and unbinding also check an SMS code, while cancelling does
 * not.
 */
import type * as calls from '@/api/video/front/store'
import { storeOf } from '../../../areas/goods/find'
import { checkSmsCode } from '../../../areas/login/signIn'
import { BINDING, BINDING_NAMES, moveBinding } from '../../../areas/shop/bindings'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

/**
 * Returns the member's id only if the number sent equals the one on the account, and refuses
 * otherwise.
 */
function applicant({ member, data }: Call) {
  const { memberId, memberMobile } = member()
  return data.mobile === memberMobile ? memberId : refuse(255, '请使用本账号绑定的手机号')
}

function sendCode(call: Call) {
  applicant(call)
  return say('验证码已发送')
}

/**
 * Shared by bindStore and unbindStore. The number and the code are checked before the binding
 * moves, so a failed check changes nothing.
 */
function confirmed(call: Call, to: 'applied' | 'unbound', msg: string) {
  const memberId = applicant(call)
  checkSmsCode(call.data.smsCode)
  moveBinding(call.world, memberId, call.data.storeId, to)
  return say(msg)
}

export default {
  'GET v3/video/front/video/store/getMyBindStore': (call) => {
    const { memberId, memberMobile } = call.member()
    // A listType that is missing or 0 includes bindings in every state; any other number keeps
    // only bound ones. The store name filter comes later because the name is known only after the
    // lookup.
    const rows = call.world.storeBindings
      .filter((row) => row.memberId === memberId && (!Number(call.data.listType) || row.bindState === BINDING.bound))
      .map(({ storeId, bindState }) => {
        const { storeName, storeLogo } = storeOf(call.world, storeId)!
        return { storeId, storeName, storeLogo, bindState, bindStateValue: BINDING_NAMES[bindState], memberMobile }
      })
    return paged(
      call,
      rows.filter(({ storeName }) => storeName.includes(call.data.storeName ?? '')),
    )
  },
  'POST v3/video/front/video/store/getSmsCode': sendCode,
  'POST v3/video/front/video/store/getSmsCodeForUnBindStore': sendCode,
  'POST v3/video/front/video/store/bindStore': (call) => confirmed(call, 'applied', '申请已提交，请等待网店审核'),
  'POST v3/video/front/video/store/unbindStore': (call) => confirmed(call, 'unbound', '解绑成功'),
  'POST v3/video/front/video/store/cancelBindStore': (call) => {
    moveBinding(call.world, applicant(call), call.data.storeId, 'withdrawn')
    return say('已取消申请')
  },
} satisfies Answers<typeof calls>
