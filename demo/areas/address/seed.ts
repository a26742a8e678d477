/*
 * Builds the members' saved addresses, deriving the region codes from the address text.
 */
import type { Address } from './records'
import { codesOf } from './regions'

export function makeAddresses(): Address[] {
  // `codesOf` throws for a text without a district, so a mistyped region stops the seeding.
  // Address 202 ends at its district, so its three lower codes are 0.
  const address = (
    addressId: number,
    memberId: number,
    memberName: string,
    telMobile: string,
    addressAll: string,
    detailAddress: string,
    isDefault = 0,
  ): Address => ({
    addressId,
    memberId,
    memberName,
    telMobile,
    ...codesOf(addressAll),
    addressAll,
    detailAddress,
    isDefault,
  })
  return [
    address(201, 1001, '陈秋月', '13800138000', '浙江省丽水市松阳县古市镇红旗村水口', '12号 门口有棵大樟树', 1),
    address(202, 1001, '陈秋月', '13800138000', '浙江省杭州市西湖区', '文三路398号东方大厦6楼前台'),
    address(203, 1001, '陈大山（爸爸）', '13905780012', '浙江省丽水市松阳县双桥镇', '粮站旁陈记杂货 放店里就行'),
    address(204, 1002, '王建国', '13800138001', '河南省周口市扶沟县', '城关镇大桥路北段'),
  ]
}
