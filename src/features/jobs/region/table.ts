/** Regions that the verification offers while the region service is down, by the name of the region above them. */
export const BUILT_IN: Record<string, string[]> = {
  '': ['浙江省'],
  浙江省: ['丽水市'],
  丽水市: ['莲都区', '青田县', '缙云县', '遂昌县', '松阳县'],
  松阳县:
    '古市镇 四都乡 西屏街道 双桥镇 玉岩镇 象溪镇 大东坝镇 新兴镇 叶村乡 斋坛乡 三都乡 竹源乡 赤寿乡 樟溪乡 枫坪乡 板桥乡 裕溪乡 安民乡'.split(
      ' ',
    ),
}
