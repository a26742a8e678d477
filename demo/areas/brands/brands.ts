/** Brands of the shops 101 to 113: one for each shop, in their order. The union shop (114) has none. */
const rows = [
  ['X', '墟里优选', '平台自营品牌', 'market-red'],
  ['L', '老梁家', '三代人守着一片果园', 'red-apple-cream'],
  ['X', '溪头村', '清晨采，当天发', 'leafy-green-mint'],
  ['M', '苗岭阿妹', '山里晒的干货和腊味', 'mushroom-sand'],
  ['D', '稻香源', '当季新米，现碾现发', 'sheaf-of-rice-yellow'],
  ['Y', '云雾山', '海拔八百米的高山茶', 'teacup-green'],
  ['H', '红旗村', '林下散养的鸡和蛋', 'rooster-peach'],
  ['A', '阿福渔家', '小船当天回港', 'fish-sky'],
  ['Q', '巧手绣娘', '一针一线都是手工', 'thread-rose'],
  ['Z', '竹木匠', '四十年的篾匠手艺', 'basket-sand'],
  // Broken logo on purpose, to show the fallback.
  ['F', '丰年农资', '种子、苗木和农具', ''],
  ['W', '外婆灶台', '小时候的点心味', 'cookie-peach'],
  ['Q', '秋月家', '小院里的吃和住', 'house-with-garden-mint'],
]

export const brands = rows.map(([brandInitial, brandName, brandDesc, logo], at) => ({
  brandId: at + 1,
  brandInitial,
  brandName,
  brandDesc,
  imageUrl: logo ? `/img/logo/${logo}.svg` : '/img/upload/lost',
}))

const FIRST_STORE = 101
export const brandOfStore = (storeId: number) => brands[storeId - FIRST_STORE]?.brandName ?? ''

/** The group "G" is empty on purpose. */
export const brandGroups = [...new Set(['G', ...brands.map(({ brandInitial }) => brandInitial)])]
  .sort()
  .map((brandInitial) => ({
    brandInitial,
    goodsBrandInfoList: brands.filter((brand) => brand.brandInitial === brandInitial),
  }))
