/*
 * Holds the demo shops as short rows and expands them into full `Store` records. Ids come from a
 * row's position: the first row becomes shop 101 with seller account 5101 and, unless the row
 * names a member, owner 2101. `traits` then adds what only some shops have. `makeOwners` builds
 * the same shops again to create matching members, so both sides agree on ids without sharing
 * objects.
 */
import { DAY, timeText } from '../../core'
import { seededMember } from '../account/seed'
import { codesOf } from '../address/regions'
import type { Store } from './records'

/**
 * Short form of a shop. Add new rows at the end: one in the middle would shift the ids of all
 * later shops, and `traits`, the bindings, the coupons and the opening screens refer to shops by
 * number.
 */
interface Row {
  name: string
  /**
   * File name without its ending, used for both the logo and the banner, so a picture must exist
   * under this name in each of the two folders.
   */
  logo: string
  /**
   * Becomes `mainBusiness` and is also the text drawn on the banner.
   */
  business: string
  /**
   * Joined with `address`, without a space, to look up the region codes, so it has to be written
   * out from the province down.
   */
  area: string
  address: string
  /**
   * Longitude comes first. Swapping the two would still compile, since both are numbers.
   */
  at: [lng: number, lat: number]
  notice: string
  /**
   * Starting number of followers. It is a made-up total that does not come from the members'
   * `followStoreIds`; `setFollow` only adds or subtracts one from it.
   */
  follow: number
  sold: number
  /**
   * Copied by position into `descriptionScore`, `serviceScore` and `deliverScore`.
   */
  scores: [description: number, service: number, deliver: number]
  /**
   * With [6, 59] an order costs 6, or nothing once its goods reach 59. With [0, 0] the fee itself
   * is 0, and the second 0 means that there is no such total.
   */
  freight: [fee: number, freeFrom: number]
  own?: boolean
  /** The shop's `webStoreType`; 1 if missing. */
  type?: number
  /**
   * Set when the owner is already seeded as a buyer. `makeOwners` then skips the shop, so the same
   * member is not created twice. Each row without it needs a face in `FACES`: there are 14 for the
   * 14 such rows, taken in order after the skipped shop has been filtered out. For example, shop
   * 114 is the 14th row but gets the 13th face.
   */
  memberId?: number
}

/** All shops. Their ids count from 101 in this order. */
const rows: Row[] = [
  {
    name: '墟里优选自营店',
    logo: 'market-red',
    business: '粮油米面、日用百货',
    area: '浙江省丽水市松阳县',
    address: '古市镇兴隆街18号',
    at: [119.42, 28.57],
    notice: '平台自营，满59元包邮，坏果包赔。',
    follow: 12860,
    sold: 96420,
    scores: [4.9, 4.9, 4.8],
    freight: [6, 59],
    own: true,
  },
  {
    name: '老梁家果园',
    logo: 'red-apple-green',
    business: '苹果、梨、桃等时令水果',
    area: '陕西省延安市洛川县',
    address: '凤栖街道果园路6号',
    at: [109.43, 35.76],
    notice: '果子现摘现发，周日不发货。',
    follow: 5230,
    sold: 38210,
    scores: [4.9, 4.8, 4.7],
    freight: [8, 69],
  },
  {
    name: '溪头村蔬菜合作社',
    logo: 'leafy-green-mint',
    business: '当季蔬菜、菌菇、笋',
    area: '浙江省杭州市临安区',
    address: '天目山镇溪头村文化礼堂旁',
    at: [119.44, 30.34],
    notice: '每天清晨五点采摘，当天下午四点前发完。',
    follow: 3410,
    sold: 27530,
    scores: [4.8, 4.9, 4.8],
    freight: [6, 49],
  },
  {
    name: '苗岭阿妹干货铺',
    logo: 'mushroom-sand',
    business: '香菇、木耳、辣椒、腊味',
    area: '贵州省黔东南苗族侗族自治州雷山县',
    address: '西江镇营上街32号',
    at: [108.08, 26.38],
    notice: '自家晒的干货，不熏硫，不泡水。',
    follow: 2875,
    sold: 15960,
    scores: [4.8, 4.7, 4.6],
    freight: [8, 79],
  },
  {
    name: '稻香源粮油坊',
    logo: 'cooked-rice-yellow',
    business: '新米、杂粮、土榨油',
    area: '黑龙江省哈尔滨市五常市',
    address: '民乐乡友谊村粮库院内',
    at: [127.16, 44.92],
    notice: '下单现碾，48小时内发货。',
    follow: 6120,
    sold: 52340,
    scores: [4.9, 4.8, 4.8],
    freight: [0, 0],
  },
  {
    name: '云雾山茶农老周',
    logo: 'teapot-green',
    business: '绿茶、红茶、白茶',
    area: '福建省宁德市福鼎市',
    address: '点头镇柏柳村56号',
    at: [120.16, 27.26],
    notice: '茶叶自产自销，不满意七天内可退。',
    follow: 1980,
    sold: 8760,
    scores: [4.9, 4.9, 4.7],
    freight: [0, 0],
  },
  {
    name: '红旗村散养鸡场',
    logo: 'rooster-cream',
    business: '土鸡、土鸡蛋、鸭蛋',
    area: '江西省赣州市宁都县',
    address: '黄陂镇红旗村后山',
    at: [115.96, 26.92],
    notice: '鸡蛋破损包赔，请当面开箱。',
    follow: 4460,
    sold: 41080,
    scores: [4.8, 4.8, 4.6],
    freight: [10, 88],
  },
  {
    name: '海边阿福渔家',
    logo: 'fish-blue',
    business: '海鲜干货、鲜活水产',
    area: '浙江省舟山市普陀区',
    address: '沈家门街道渔港路101号',
    at: [122.3, 29.95],
    notice: '鲜活水产只发顺路冷链，下单前请看可送地区。',
    follow: 2240,
    sold: 11390,
    scores: [4.7, 4.8, 4.5],
    freight: [15, 168],
  },
  {
    name: '巧手绣娘工坊',
    logo: 'thread-pink',
    business: '布鞋、刺绣、蓝印花布',
    area: '江苏省南通市通州区',
    address: '二甲镇余西古街22号',
    at: [121.13, 32.06],
    notice: '手工制作，定做款需等7天。',
    follow: 1530,
    sold: 4870,
    scores: [4.9, 4.9, 4.8],
    freight: [8, 99],
  },
  {
    name: '竹木匠人李师傅',
    logo: 'basket-sand',
    business: '竹编、木器、厨房用具',
    area: '四川省眉山市青神县',
    address: '青竹街道竹艺路8号',
    at: [103.84, 29.83],
    notice: '竹器怕晒怕潮，用后请晾干。',
    follow: 1120,
    sold: 5640,
    scores: [4.8, 4.7, 4.7],
    freight: [8, 89],
  },
  {
    name: '乡亲农资服务部',
    logo: 'seedling-green',
    business: '种子、果苗、小农具',
    area: '河南省周口市扶沟县',
    address: '城关镇大桥路北段',
    at: [114.39, 34.06],
    notice: '买种子送种植指导，有问题随时问。',
    follow: 2690,
    sold: 18420,
    scores: [4.7, 4.8, 4.6],
    freight: [5, 39],
    type: 2,
  },
  {
    name: '外婆灶台零食铺',
    logo: 'cookie-peach',
    business: '糕点、炒货、红薯干',
    area: '福建省龙岩市连城县',
    address: '莲峰镇江坊村41号',
    at: [116.75, 25.71],
    notice: '每天现做，保质期短，请尽快吃。',
    follow: 3880,
    sold: 29870,
    scores: [4.8, 4.8, 4.8],
    freight: [6, 49],
    type: 100,
  },
  {
    name: '秋月家的小院',
    logo: 'house-with-garden-peach',
    business: '蜂蜜、民宿、农家体验',
    area: '浙江省丽水市松阳县',
    address: '四都乡西坑村19号',
    at: [119.52, 28.5],
    notice: '住一晚，摘一篮，带一罐蜜回家。',
    follow: 860,
    sold: 2310,
    scores: [4.9, 5, 4.8],
    freight: [8, 79],
    memberId: 1001,
  },
  {
    name: '松阳助农联合馆',
    logo: 'handshake-mint',
    business: '结对帮扶村的特产',
    area: '浙江省丽水市松阳县',
    address: '西屏街道人民大街99号',
    at: [119.48, 28.45],
    notice: '每卖出一件，都有一份收入回到村里。',
    follow: 2050,
    sold: 9150,
    scores: [4.8, 4.9, 4.7],
    freight: [6, 59],
    type: 3,
  },
  {
    name: '老街豆腐坊',
    logo: 'bowl-with-spoon-cream',
    business: '盐卤豆腐、豆干',
    area: '浙江省丽水市松阳县',
    address: '古市镇横街7号',
    at: [119.41, 28.56],
    notice: '师傅退休，小店歇业，谢谢各位街坊。',
    follow: 310,
    sold: 1480,
    scores: [4.8, 4.8, 4.7],
    freight: [6, 39],
  },
]

/**
 * The name is encoded because it becomes part of a query string, where Chinese characters and
 * signs such as & could not stand as they are.
 */
const aptitude = (aptitudeName: string) => ({
  aptitudeName,
  picturePathUrl: `/img/poster/memo-sand.svg?text=${encodeURIComponent(aptitudeName)}`,
})

/**
 * Keyed by shop id, not by position in `rows`. These fields are spread last in `makeStores`, so
 * they would also replace a value that was derived from the row. A shop without an entry, such as
 * 103, gets nothing extra.
 */
const traits: Record<number, Partial<Store>> = {
  101: { aptitudes: [aptitude('食品经营许可证')] },
  102: { aptitudes: [aptitude('绿色食品证书'), { aptitudeName: '地理标志授权书', picturePathUrl: '' }] },
  106: { plain: true, personal: true },
  108: { plain: true },
  109: { personal: true },
  110: { plain: true, personal: true },
  112: { plain: true, aptitudes: [aptitude('小作坊登记证')] },
  113: { personal: true },
  114: { plain: true },
  115: { closed: true },
}

/**
 * Each call returns new objects, so changing a shop in one world leaves `rows` and other results
 * alone. Values that only have to differ are computed from the position: the last four digits of
 * the phone number go from 1230 to 1328 in steps of 7, and the shops opened 31 days apart, the
 * first 900 days ago and the fifteenth 466 days ago.
 */
export const makeStores = (): Store[] =>
  rows.map((row, at) => ({
    storeId: 101 + at,
    storeName: row.name,
    storeLogo: `/img/logo/${row.logo}.svg`,
    storeBanner: `/img/banner/${row.logo}.svg?text=${encodeURIComponent(row.business)}`,
    isOwnStore: row.own ? 1 : 0,
    webStoreType: row.type ?? 1,
    memberId: row.memberId ?? 2101 + at,
    vendorId: 5101 + at,
    mainBusiness: row.business,
    notice: row.notice,
    servicePhone: `0578-80${String(12_30 + at * 7).padStart(4, '0')}`,
    ...codesOf(row.area + row.address),
    areaInfo: row.area,
    address: row.address,
    lng: row.at[0],
    lat: row.at[1],
    openTime: '08:00-20:00',
    followNumber: row.follow,
    orderFinishedCount: row.sold,
    descriptionScore: row.scores[0],
    serviceScore: row.scores[1],
    deliverScore: row.scores[2],
    expressFee: row.freight[0],
    freeFreightFrom: row.freight[1],
    createTime: timeText(Date.now() - (900 - at * 31) * DAY),
    ...traits[101 + at],
  }))

/** Returns the mobile with which a shop's owner logs in. */
export const ownerMobile = (storeId: number) => `13900000${storeId}`

/** Avatars of the owners, in the order of their shops. */
const FACES =
  'woman-peach old-man-sand farmer-cream girl-rose man-sky old-man-mint farmer-mint man-cream woman-rose old-man-sky farmer-sand old-woman-peach man-mint woman-cream'.split(
    ' ',
  )

/** Seeds the shop owners, except those who are already seeded as buyers. */
export const makeOwners = () =>
  makeStores()
    .filter((_, at) => !rows[at].memberId)
    .map(({ memberId, storeId, vendorId, storeName }, at) =>
      seededMember(memberId, ownerMobile(storeId), `${storeName}掌柜`, FACES[at], { storeId, vendorId }),
    )
