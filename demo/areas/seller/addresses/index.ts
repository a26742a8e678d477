/*
 * Seeds the address book of the seller's shop and registers the pages that show it.
 */
import { defineArea } from '../../../area'
import { codesOf } from '../../address/regions'
import { SHOP } from '../home/seed'
import type { ShopAddress } from './records'

/**
 * The first two rows become the defaults, one for each type, so their order matters. Ids count
 * from 801; the page that edits address 802 with type 2 therefore shows the second row.
 */
const ROWS: [type: number, contactName: string, telphone: string, areaInfo: string, address: string][] = [
  [1, '陈秋月', '13800138000', '浙江省丽水市松阳县四都乡', '西坑村小院 进村第二家'],
  [2, '陈秋月', '13800138000', '浙江省丽水市松阳县四都乡', '西坑村村邮站 转小院'],
  [1, '陈大山', '13905780012', '浙江省丽水市松阳县双桥镇', '粮站旁陈记杂货'],
  [2, '陈大山', '13905780012', '浙江省丽水市松阳县双桥镇', '粮站旁陈记杂货'],
]

const makeAddresses = () =>
  ROWS.map(([type, contactName, telphone, areaInfo, address], at): ShopAddress => {
    // The region codes are renamed here, because addresses call the district `areaCode` and the
    // committee `communityCode`.
    const { districtCode: areaCode, committeeCode: communityCode, ...codes } = codesOf(areaInfo)
    const own = { addressId: 801 + at, storeId: SHOP, isDefault: Number(at < 2) }
    return { ...own, ...codes, areaCode, communityCode, type, contactName, telphone, areaInfo, address }
  })

export default defineArea({
  records: { sellerAddresses: makeAddresses },
  openings: {
    '/seller_address/index/index': { side: 'seller' },
    '/seller_address/index/add_address': { side: 'seller', query: 'type=2&id=802' },
  },
})
