/*
 * Keeps a shop's address book in the sellerAddresses array of the call's world. Lookups go through
 * shopRow and shopRows, and the sent type narrows the lists. Adding and editing both build their
 * record in taken, which checks the fields and clears competing defaults before the new values are
 * stored.
 */
import type * as calls from '@/api/seller/seller/address'
import type { ShopAddress } from '../../../areas/seller/addresses/records'
import { shopRow, shopRows } from '../../../areas/shop/own'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

const own = (call: Call) => shopRow(call, call.world.sellerAddresses, 'addressId', call.data.addressId)
const ofKind = (call: Call) =>
  shopRows(call, call.world.sellerAddresses).filter(({ type }) => type === Number(call.data.type))
/**
 * The default address comes first: for isDefault values 0 and 1, b minus a gives 1 and swaps them.
 * Sorting in place does not touch the stored order, because filter in ofKind returned a new array.
 */
const list = (call: Call) =>
  paged(
    call,
    ofKind(call).sort((a, b) => b.isDefault - a.isDefault),
  )

/** Returns the address that was sent. A new default address replaces the previous one. */
function taken(call: Call<Record<keyof calls.SentAddress, string>>, addressId: number): ShopAddress {
  const { data } = call
  const [type, isDefault] = [Number(data.type), Number(data.isDefault)]
  if (![1, 2].includes(type) || !data.contactName || !data.telphone || !data.cityCode || !data.address)
    refuse(255, '地址信息不完整')
  // Runs after the check above, so a refused address leaves the old default in place. ofKind reads
  // the same sent type, so a default of the other type stays.
  if (isDefault) for (const other of ofKind(call)) other.isDefault = 0
  // The text '0' becomes the number 0, while other codes stay text.
  const level = (code: string) => (code === '0' ? 0 : code)
  return {
    ...data,
    ...{ type, isDefault, addressId, storeId: call.seller().storeId },
    areaCode: level(data.areaCode),
    townCode: level(data.townCode),
    communityCode: level(data.communityCode),
    villageCode: level(data.villageCode),
  }
}

export default {
  'GET v3/seller/seller/mobile/address/list': list,
  'GET v3/seller/seller/address/list': (call) => paged(call, ofKind(call)),
  'GET v3/seller/seller/mobile/address/detail': own,
  'POST v3/seller/seller/mobile/address/add': (call) => {
    call.world.sellerAddresses.unshift(taken(call, call.world.newId()))
    return say('添加成功')
  },
  'POST v3/seller/seller/mobile/address/edit': (call) => {
    const address = own(call)
    // The record is changed in place, so it keeps its position in the array. Its own addressId is
    // passed on and therefore survives the edit.
    Object.assign(address, taken(call, address.addressId))
    return say('修改成功')
  },
  'POST v3/seller/seller/mobile/address/del': (call) => {
    const { sellerAddresses } = call.world
    sellerAddresses.splice(sellerAddresses.indexOf(own(call)), 1)
  },
} satisfies Answers<typeof calls>
