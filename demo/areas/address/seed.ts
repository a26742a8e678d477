import type { Address } from './records'
import { placesNamed } from './regions'

export function makeAddresses(): Address[] {
  const address = (
    addressId: number,
    memberId: number,
    memberName: string,
    telMobile: string,
    places: string,
    detailAddress: string,
    isDefault = 0,
  ): Address => {
    const chain = placesNamed(...places.split(' '))
    const code = (level: number) => chain[level]?.regionCode ?? 0
    return {
      addressId,
      memberId,
      memberName,
      telMobile,
      provinceCode: code(0),
      cityCode: code(1),
      districtCode: code(2),
      townCode: code(3),
      committeeCode: code(4),
      villageCode: code(5),
      addressAll: chain.map((place) => place.regionName).join(''),
      detailAddress,
      isDefault,
    }
  }
  return [
    address(201, 1001, '陈秋月', '13800138000', '浙江省 丽水市 松阳县 古市镇 红旗村 水口', '12号 门口有棵大樟树', 1),
    address(202, 1001, '陈秋月', '13800138000', '浙江省 杭州市 西湖区', '文三路398号东方大厦6楼前台'),
    address(203, 1001, '陈大山（爸爸）', '13905780012', '浙江省 丽水市 松阳县 双桥镇', '粮站旁陈记杂货 放店里就行'),
    address(204, 1002, '王建国', '13800138001', '河南省 周口市 扶沟县', '城关镇大桥路北段'),
  ]
}
