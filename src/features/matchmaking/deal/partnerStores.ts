// Sample shops: replace them before going live.
export const PARTNER_STORES = [
  {
    name: '古市镇婚恋服务站',
    address: '古市镇人民路 18 号便民服务中心一楼',
    hours: '09:00 - 18:00',
    phone: '05780000101',
    phoneMask: '0578-****101',
    distance: '1.8km',
  },
  {
    name: '县城老街服务点',
    address: '西屏街道老街 66 号',
    hours: '09:30 - 20:00',
    phone: '05780000102',
    phoneMask: '0578-****102',
    distance: '12.5km',
  },
]
