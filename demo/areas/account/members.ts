/*
 * Builds the member records shown on the "我的" tab and the personal page, and keeps the rules for
 * address lists and region codes. `memberInfo` extends the result of `memberCentre`, so a field
 * added there appears on both pages. The numbers are counted from the world's collections at each
 * call and are not stored, which means there is nothing to keep in step.
 */
import { cents, yuan, type Call, type Fields } from '../../core'
import type { Address, RegionCodes } from '../address/records'
import { regionName } from '../address/regions'
import { isOpen } from '../afterSale/money'
import { ownOrders } from '../order/own'
import { visitPackets, worthOf } from '../wallet/packets'
import type { Member } from './records'

/**
 * Both functions below derive their property names from this list, such as `cityCode` and
 * `cityName`. The cast to `RegionCodes` hides mismatches from TypeScript, so the list must agree
 * with that type.
 */
const LEVELS = ['province', 'city', 'district', 'town', 'committee', 'village'] as const

/** Returns the region codes of a form. Levels that were not chosen are 0. */
export const regionCodes = (data: Fields) =>
  Object.fromEntries(LEVELS.map((level) => [`${level}Code`, data[`${level}Code`] || 0])) as unknown as RegionCodes

/**
 * Gives two entries per level, so six levels become twelve fields. A level that was not chosen is
 * passed to `regionName` as 0.
 */
const withNames = (codes: RegionCodes) =>
  Object.fromEntries(
    LEVELS.flatMap((level) => [
      [`${level}Code`, codes[`${level}Code`]],
      [`${level}Name`, regionName(codes[`${level}Code`])],
    ]),
  )

/**
 * `filter` returns a new array, so sorting does not reorder the world's addresses. The default
 * comes first, and the rest keep their order because the sort is stable.
 */
export const addressesOf = ({ world }: Call, { memberId }: Member) =>
  world.addresses.filter((address) => address.memberId === memberId).sort((a, b) => b.isDefault - a.isDefault)

/** Leaves one default address: `marked` if it has `isDefault`, else the previous default, else the first. */
export function setDefault(all: Address[], marked?: Address) {
  // `marked` must already carry its new flag and be in `all`. If A is the default and B is saved
  // as default, B is chosen and A drops to 0. If the only default is saved without its flag, the
  // first address takes over. An empty list gives undefined, and the loop does nothing.
  const chosen = marked?.isDefault ? marked : (all.find((address) => address.isDefault) ?? all[0])
  for (const address of all) address.isDefault = address === chosen ? 1 : 0
}

/** Returns the member's record for the "我的" tab. */
export function memberCentre(call: Call, member: Member) {
  const { world } = call
  const { memberId, memberName, memberNickName, memberAvatar, memberMobile, memberEmail, isVirtually, storeId } = member
  const orders = ownOrders(call)
  // These numbers link to the order list, which contains no gifts.
  const inState = (state: number) => orders.filter((order) => order.orderState === state && !order.gift)
  // `hasPayPassword` is left out entirely when there is no payment password, unlike
  // `hasLoginPassword`, which is then 0. `afterSaleNum` searches all of the member's orders, gifts
  // included, since it does not use `inState`. Orders in state 40 no longer count as to be
  // reviewed once `evaluateState` is 3.
  return {
    memberId,
    memberName,
    memberNickName,
    memberAvatar,
    memberMobile,
    memberEmail,
    hasMemberEmail: memberEmail ? 1 : 0,
    isVirtually,
    vendorId: member.vendorId || '',
    hasLoginPassword: member.password ? 1 : 0,
    ...(member.payPwd && { hasPayPassword: 1 }),
    followStoreNum: member.followStoreIds.length,
    followProductNum: member.followGoodsIds.length,
    lookLogNum: member.lookLogs.length,
    toPaidOrder: inState(10).length,
    toDeliverOrder: inState(20).length,
    toReceivedOrder: inState(30).length,
    toEvaluateOrder: inState(40).filter((order) => order.evaluateState !== 3).length,
    afterSaleNum: world.afterSales.filter((one) => isOpen(one) && orders.some(({ orderSn }) => orderSn === one.orderSn))
      .length,
    sellerSwitch: storeId ? 1 : 0,
    sellerUrl: storeId ? 'https://seller.example.com' : '',
    memberBalance: yuan(cents(member.balance)),
    visitCouponAmount: worthOf(visitPackets(world, memberId)),
    memberIntegral: member.integral,
    couponNum: world.memberCoupons.filter((coupon) => coupon.memberId === memberId && coupon.useState === 1).length,
  }
}

/** Returns the member's record for the personal page. */
export function memberInfo(call: Call, member: Member) {
  const { gender, memberBirthday, profile, home } = member
  // The list is sorted with the default first, so this is the default address, or undefined for a
  // member without addresses.
  const [usual] = addressesOf(call, member)
  // Later properties win: `profile` can replace values from `memberCentre`, and the fields listed
  // after it replace both. `address` and `defaultAddress` are omitted, not null, when there is
  // nothing to show.
  return {
    ...memberCentre(call, member),
    ...profile,
    gender,
    genderValue: gender,
    memberBirthday,
    isLoginPwd: member.password ? 1 : 0,
    isPayPwd: member.payPwd ? 1 : 0,
    ...(home ? { address: { ...withNames(home), detailAddress: home.detailAddress } } : {}),
    ...(usual ? { defaultAddress: { ...withNames(usual), detailAddress: usual.detailAddress } } : {}),
  }
}
