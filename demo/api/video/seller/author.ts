/*
 * Lets a shop list the video authors tied to it, decide on their applications, and bind or unbind
 * them. Bindings are identified by member and store, so the handlers first turn a bindId, an
 * authorId or a phone number into a memberId. All changes of state go through moveBinding. Binding
 * an author directly takes two calls, getSmsCode and then bindAuthor, and both repeat the checks
 * of unboundMember.
 */
import type * as calls from '@/api/video/seller/author'
import { memberOf } from '../../../areas/account/find'
import { checkSmsCode } from '../../../areas/login/signIn'
import { BINDING, bindStateOf, moveBinding } from '../../../areas/shop/bindings'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { authorOf, authorOfMember, PERMISSION_NAMES } from '../../../areas/works/authors'
import { paged, refuse, sameId, say, type Answers, type Call } from '../../../core'

/**
 * Indexed by bindState, so the order must follow those numbers; the empty first entry fills index
 * 0.
 */
const STATE_NAMES = ['', '待审核', '审核不通过', '审核通过', '已解绑', '已撤销']

/**
 * Finds the member by exact phone number and refuses unknown numbers and authors already bound to
 * this shop. The state is returned too, because bindAuthor chooses its steps by it.
 */
function unboundMember({ world, data, seller }: Call) {
  const { storeId } = seller()
  const { memberId } =
    world.members.find(({ memberMobile }) => memberMobile === data.mobile) ?? refuse(255, '该手机号还不是会员')
  const state = bindStateOf(world, memberId, storeId)
  return state === BINDING.bound ? refuse(255, '该作者已绑定本店') : { memberId, storeId, state }
}

export default {
  'GET v3/video/seller/mobile/video/author/list': (call) => {
    const { world, data } = call
    const rows = shopRows(call, world.storeBindings).map(({ bindId, bindState, memberId }) => {
      const { memberName, memberNickName, memberMobile, locked } = memberOf(world, memberId)
      const { authorId, permissionState } = authorOfMember(world, memberId)
      return {
        ...{ authorId, bindId, bindState, memberId, memberName },
        memberNickname: memberNickName,
        telPhone: memberMobile,
        bindStateValue: STATE_NAMES[bindState],
        memberStateValue: locked ? '禁用' : '启用',
        permissionStateValue: permissionState ? PERMISSION_NAMES[permissionState] : '',
      }
    })
    // Nickname and phone match on any part, and a missing filter becomes an empty string that
    // matches everything. memberId and bindState must be equal, and are skipped when empty.
    return paged(
      call,
      rows.filter(
        (row) =>
          row.memberNickname.includes(data.memberNickname ?? '') &&
          row.telPhone.includes(data.telPhone ?? '') &&
          (['memberId', 'bindState'] as const).every((key) => !data[key] || sameId(row[key], data[key])),
      ),
    )
  },
  'POST v3/video/seller/mobile/video/author/audit': (call) => {
    const { world, data } = call
    const { memberId, storeId } = shopRow(call, world.storeBindings, 'bindId', data.bindId)
    // Only the text 'true' approves; any other value, or none, refuses the application. The remark
    // is handed on in both cases.
    moveBinding(world, memberId, storeId, data.isPass === 'true' ? 'bound' : 'refused', data.remark)
    return say('审核成功')
  },
  'POST v3/video/seller/mobile/video/author/unbindStore': ({ world, data, seller }) => {
    // The request names an author, but bindings are keyed by member, hence the detour through
    // authorOf.
    moveBinding(world, authorOf(world, data.authorId).memberId, seller().storeId, 'unbound')
    return say('解绑成功')
  },
  'POST v3/video/seller/mobile/video/author/getSmsCode': (call) => {
    unboundMember(call)
    return say('验证码已发送')
  },
  'POST v3/video/seller/mobile/video/author/bindAuthor': (call) => {
    const { memberId, storeId, state } = unboundMember(call)
    checkSmsCode(call.data.smsCode)
    // A member who has not applied is first moved to applied and then to bound, so both cases end
    // with the same last step. An application already waiting skips the first move.
    if (state !== BINDING.applied) moveBinding(call.world, memberId, storeId, 'applied')
    moveBinding(call.world, memberId, storeId, 'bound')
    return say('绑定成功')
  },
} satisfies Answers<typeof calls>
