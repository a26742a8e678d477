/*
 * Keeps a member's delivery addresses, and tells whether the app should prompt for a home address.
 * Lookups go through `addressesOf` for the signed-in member. Adding, editing and deleting each end
 * with `setDefault`, which has to see the list as it is after the change.
 */
import type * as calls from '@/api/member/front/memberAddress'
import { addressesOf, regionCodes, setDefault } from '../../../areas/account/members'
import { ids, refuse, sameId, say, whole, type Answers } from '../../../core'

export default {
  'GET v3/member/front/memberAddress/list': (call) => ({ list: whole(call, addressesOf(call, call.member())) }),
  'GET v3/member/front/memberAddress/detail': (call) =>
    addressesOf(call, call.member()).find((address) => sameId(address.addressId, call.data.addressId)) ??
    refuse(255, '地址不存在'),
  'POST v3/member/front/memberAddress/add': (call) => {
    const { world, data } = call
    const member = call.member()
    const { memberName, telMobile, addressAll, detailAddress } = data
    const own = {
      addressId: world.newId(),
      memberId: member.memberId,
      memberName,
      telMobile,
      addressAll,
      detailAddress,
    }
    // A missing or unreadable `isDefault` becomes `NaN` and then 0, so the field is a number in
    // any case.
    const address = { ...own, ...regionCodes(data), isDefault: Number(data.isDefault) || 0 }
    // Must come before `setDefault`, since `addressesOf` is read again there and should include
    // the new address.
    world.addresses.push(address)
    setDefault(addressesOf(call, member), address)
    return say('添加成功', address.addressId)
  },
  'POST v3/member/front/memberAddress/edit': (call) => {
    const { data } = call
    const all = addressesOf(call, call.member())
    const address = all.find((one) => sameId(one.addressId, data.addressId)) ?? refuse(255, '地址不存在')
    const { memberName, telMobile, addressAll, detailAddress } = data
    // Changes the stored object in place, so `addressId` and `memberId` stay as they are, and
    // `all` already holds the new values when `setDefault` gets it.
    Object.assign(address, {
      memberName,
      telMobile,
      addressAll,
      detailAddress,
      ...regionCodes(data),
      isDefault: Number(data.isDefault) || 0,
    })
    setDefault(all, address)
    return say('修改成功')
  },
  'POST v3/member/front/memberAddress/del': (call) => {
    const { world, data } = call
    const member = call.member()
    // Picks from the member's own addresses, so ids that belong to someone else match nothing and
    // are ignored.
    const gone = addressesOf(call, member).filter((address) =>
      ids(data.addressIds).some((id) => sameId(id, address.addressId)),
    )
    // Replaces the array, so the addresses are read again below. No address is passed to
    // `setDefault` here, as none was just saved.
    world.addresses = world.addresses.filter((address) => !gone.includes(address))
    setDefault(addressesOf(call, member))
    return say('删除成功')
  },
  'GET v3/member/front/memberAddress/fillPrompt': ({ world, member }) => {
    // The rule 'force' sets both `forceFill` and `needPopup`; another non-empty rule sets only
    // `needPopup`.
    const { home_address: rule } = world.settings
    return { forceFill: rule === 'force', isAddressEmpty: !member().home, needPopup: rule !== '' }
  },
} satisfies Answers<typeof calls>
