/*
 * Lets a shop manage its unit members: list, view, add, edit and unbind. Every route passes
 * through `unionShop`, so shops of another type are refused throughout. Adding and editing share
 * the checks in `checked`, and both ways of deleting share `unbind`.
 */
import type * as calls from '@/api/member/seller/bindMember'
import { rollOf, unitMemberView } from '../../../areas/seller/money/units'
import { equals, holds } from '../../../areas/seller/orders/own'
import { shopRow } from '../../../areas/shop/own'
import { ids, paged, refuse, say, timeText, type Answers, type Call } from '../../../core'

/**
 * Just the parts of a call that the helpers need, so that they work for calls with any data.
 */
type Seller = Pick<Call, 'world' | 'seller'>

const unionShop = ({ seller }: Seller) =>
  seller().webStoreType === 3 ? seller() : refuse(255, '仅对口帮扶网店可以管理单位会员')
/**
 * Passes `unionShop` on as the seller, so the row is looked up for a shop whose type has been
 * checked.
 */
const ownUnit = (call: Seller, id: unknown) =>
  shopRow({ seller: () => unionShop(call) }, call.world.unitMembers, 'id', id)

/**
 * `ownId` is given on an edit, so that a unit member's own number doesn't count as taken. Only
 * these three fields are returned, so a form can't overwrite `id` or `storeId`.
 */
function checked(call: Seller, { trueName, mobile, duties }: calls.UnitMemberForm, ownId?: number) {
  // A mobile number has eleven digits and starts with 13 to 19. Text made only of spaces counts as
  // empty.
  if (!trueName?.trim() || !duties?.trim() || !/^1[3-9]\d{9}$/.test(mobile)) refuse(255, '请填写完整的单位会员信息')
  const isBound = rollOf(call.world, unionShop(call).storeId).some(
    (unit) => unit.mobile === mobile && unit.id !== ownId,
  )
  return isBound ? refuse(255, '该手机号已绑定') : { trueName, mobile, duties }
}

function unbind(call: Seller, unitIds: unknown[]) {
  // All ids are looked up before the first removal, so an unknown one stops the call with nothing
  // removed. The set drops repeats, for which `indexOf` would give -1 and `splice` would remove
  // the last row.
  for (const unit of new Set(unitIds.map((id) => ownUnit(call, id))))
    call.world.unitMembers.splice(call.world.unitMembers.indexOf(unit), 1)
  return say('解绑成功')
}

/**
 * In the list, a `registerState` of -1 takes everyone; otherwise it is compared with 1 for a unit
 * member who has a `memberName` and 0 for one who hasn't.
 */
export default {
  'GET v3/member/seller/mobile/bindMember/bindMemberList': (call) =>
    paged(
      call,
      rollOf(call.world, unionShop(call).storeId).filter(
        (unit) =>
          (['trueName', 'mobile', 'memberName', 'duties'] as const).every((key) =>
            holds(call.data[key], unit[key] ?? ''),
          ) &&
          (call.data.registerState === '-1' || equals(call.data.registerState, Number(!!unit.memberName))),
      ),
    ),
  'GET v3/member/seller/mobile/bindMember/bindMemberDetail': (call) =>
    unitMemberView(call.world, ownUnit(call, call.data.id)),
  'POST v3/member/seller/mobile/bindMember/addBindMember': (call) => {
    const { world, data } = call
    // `checked` runs first, so a refused form adds nothing.
    world.unitMembers.push({
      ...checked(call, data),
      id: world.newId(),
      storeId: call.seller().storeId,
      createTime: timeText(),
    })
    return say('绑定成功')
  },
  'POST v3/member/seller/mobile/bindMember/updateBindMember': (call) => {
    const unit = ownUnit(call, call.data.id)
    Object.assign(unit, checked(call, call.data, unit.id))
    return say('修改成功')
  },
  'GET v3/member/seller/mobile/bindMember/deleteBindMember': (call) => unbind(call, [call.data.id]),
  'GET v3/member/seller/mobile/bindMember/batchDeleteMember': (call) => unbind(call, ids(call.data.ids)),
} satisfies Answers<typeof calls>
