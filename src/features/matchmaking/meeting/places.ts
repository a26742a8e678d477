// Sample places: replace them before going live, with public places of your own region.
export const SUGGESTED_PLACES = [
  { name: '人民广场茶馆', line: '1.2km · 白天人流较多', address: '人民广场东侧 1 号' },
  { name: '镇文化站前厅', line: '2.0km · 有监控', address: '镇文化站一楼' },
  { name: '红旗村村委服务点', line: '3.4km · 村委背书', address: '红旗村村委大楼一楼' },
]
