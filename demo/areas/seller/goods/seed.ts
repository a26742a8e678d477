/*
 * Builds the goods that the demonstration starts with: a library to import from, the demonstration
 * shop's own goods, and a variant of one goods with a thousand products. Short sketches pass
 * through `made`, which turns them into full goods. `world.platformGoods` must be filled before
 * `makeShopGoods` runs, because the shop's second goods is linked to library products. Ids follow
 * the positions in the lists, so inserting a sketch in the middle shifts those after it.
 */
import type { World } from '../../../world'
import { item, type Row } from '../../goods/catalogue/row'
import { storeOf } from '../../goods/find'
import type { Goods } from '../../goods/records'
import { makeGoodsIn } from '../../goods/seed'
import { SHOP } from '../home/seed'
import type { PlatformGoods } from './records'

type Sketch = [category: string, name: string, brief: string, picture: string, price: number, specs?: Row['specs']]

function made(
  world: World,
  goodsId: number,
  [category, name, brief, picture, price, specs]: Sketch,
  more: Row['more'] = {},
) {
  const row = item(SHOP, name, brief, picture, price, 0, specs, more)
  return makeGoodsIn(row, goodsId, category, world.categories, storeOf(world, SHOP)!)
}

const LIBRARY: Sketch[] = [
  ['大米', '五常稻花香 真空锁鲜', '一年一季，开袋有米香', 'cooked-rice', 49.9, { 净重: '5斤 10斤+45' }],
  ['食用油', '物理压榨山茶油', '高山老树，小榨头道', 'olive', 88, { 容量: '500毫升 1升+80 2升+230' }],
  ['菌菇干货', '庆元花菇 剪脚干货', '菇面开花，肉厚味浓', 'mushroom', 42, { 净重: '250克 500克+38' }],
  ['坚果炒货', '迁西板栗仁 开袋即食', '只用板栗，不加糖', 'chestnut', 19.9],
  ['杂粮豆类', '东北红小豆 当年新豆', '皮薄易烂，出沙多', 'beans', 15.8, { 净重: '2斤 5斤+22' }],
  ['面条粉丝', '手工红薯粉条', '久煮不断，炖菜正好', 'steaming-bowl', 26],
  ['酱料调味', '剁辣椒 坛子发酵', '鲜椒现剁，咸辣适口', 'hot-pepper', 16.8, { 辣度: '微辣 中辣 特辣' }],
  ['橘子', '涌泉蜜橘 皮薄化渣', '霜降后采，甜度高', 'tangerine', 29.9, { 净重: '5斤 9斤+20' }],
  ['苹果', '昭通丑苹果 冰糖心', '样子不好看，咬一口就知道', 'red-apple', 32.8],
  ['鸡蛋鸭蛋', '高邮咸鸭蛋 个个流油', '红泥腌足四十天', 'egg', 36, { 数量: '12枚 20枚+20' }],
  ['厨房用具', '章丘手打铁锅', '无涂层，已开锅', 'cooking', 168, { 口径: '30厘米 32厘米+20' }],
  ['家居雨具', '泾县油布伞', '竹骨桐油，晴雨两用', 'umbrella', 59],
  ['葡萄', '吐鲁番无核葡萄干', '自然晾干，不熏不泡', 'grapes', 22.8],
  ['猕猴桃', '眉县徐香猕猴桃 产地整箱', '放软再吃，绿心纯甜', 'kiwi-fruit', 39, { 规格: '24枚 48枚+35' }],
  ['薯类', '六鳌蜜薯 沙地整箱', '烤着吃会流蜜', 'roasted-sweet-potato', 28],
]
/** The first 12 have `belongStoreType` 2, for ordinary shops. The others have 1, for village shops (乡村网店). */
const ORDINARY = 12
/**
 * The 15 sketches get the ids 3101 to 3115. The opening of `/seller_goods/detail` names 3102, the
 * second one.
 */
const FIRST_OF_LIBRARY = 3101

/**
 * The position sets both the id and `belongStoreType`, so a sketch inserted among the first 12
 * pushes another across the `ORDINARY` border.
 */
export const makePlatformGoods = (world: World): PlatformGoods[] =>
  LIBRARY.map((sketch, at) => ({
    ...made(world, FIRST_OF_LIBRARY + at, sketch),
    belongStoreType: at < ORDINARY ? 2 : 1,
  }))

/**
 * Each entry holds a sketch, options for `item` and, if needed, fields to lay over the finished
 * goods, such as the reason for a refusal. `LIBRARY[2]` appears again so that the shop has a goods
 * with the same name and specifications as one in the library.
 */
const OWN: [Sketch, Row['more'], Partial<Goods>?][] = [
  [
    [
      '竹编篮筐',
      '小院手编果篮 两色可选',
      '后山的毛竹，阿公一天编两只',
      'basket',
      46,
      { 颜色: '原色 炭化色+6', 大小: '小号 大号+18' },
    ],
    {},
  ],
  [LIBRARY[2], {}, { goodsType: 2 }],
  [['生活服务', '小院茶歇电子券', '凭短信到店，一壶茶配两样点心', 'teapot', 28], { kind: 2 }],
  [['农机展示', '老式手摇风车 到院参观', '用了六十年，还能扬谷', 'sheaf-of-rice', 1200], { kind: 3 }],
  [
    ['鲜菌鲜笋', '后山冬笋 现挖现发', '带泥发出，能多放三天', 'brown-mushroom', 39, { 净重: '3斤 5斤+22' }],
    { state: 20 },
  ],
  [['薯类', '倒蒸番薯干 三蒸三晒', '不加糖，软糯不粘牙', 'roasted-sweet-potato', 24], { state: 21 }],
  [
    ['酱料调味', '农家辣椒酱 柴火熬制', '拌面下饭都行', 'hot-pepper', 18],
    { state: 4 },
    { auditReason: '缺少食品生产许可', auditComment: '请在销售许可处上传证件' },
  ],
  [['鸡蛋鸭蛋', '稻田鸭蛋 二十枚', '鸭子在稻田里长大', 'egg', 42], { state: 4 }, { auditReason: '主图不清晰' }],
  [['桃子', '水蜜桃 七月开园', '熟透才摘，插根吸管就能喝', 'peach', 58, { 数量: '8个 12个+26' }], { state: 11 }],
  [['坚果炒货', '野生锥栗 霜后捡的', '个头小，比板栗甜', 'chestnut', 32], { state: 12 }],
  [['玉米萝卜', '高山糯玉米 十根装', '当天掰，当天发', 'ear-of-corn', 29.9], { state: 15 }],
  [
    ['民宿', '溪边帐篷营位', '带天幕和炉具，夏天开放', 'house-with-garden', 128, { 营位: '溪边 草坪' }],
    { state: 11, kind: 5 },
  ],
  [
    ['葱姜蒜', '小黄姜 驱寒祛湿', '老品种，姜味足', 'garlic', 19.8],
    { state: 6 },
    { offlineReason: '标题含有医疗功效用语' },
  ],
]

export function makeShopGoods(world: World) {
  // `rest` is spread last, so its fields win over those from `made`.
  const all = OWN.map(([sketch, more, rest], at): Goods => ({ ...made(world, 2101 + at, sketch, more), ...rest }))
  const [basket, consigned] = all
  // Only the first specification, the colour, gets pictures: its first value takes the first two,
  // the other value those from the third on. `goodsRecord` marks a specification as the main one
  // by such pictures.
  basket.specs[0].specValueList.forEach((value, at) => {
    value.pictures = at ? basket.goodsPics.slice(2) : basket.goodsPics.slice(0, 2)
    value.image = value.pictures[0]
  })
  // The lookup by name works because both goods come from one sketch.
  const { products } = world.platformGoods.find(({ goodsName }) => goodsName === consigned.goodsName)!
  // Pairs the products by position, which fits because equal specifications give equal lists.
  // Through this link `priceOf` applies the library price as a floor.
  consigned.products.forEach((product, at) => (product.entered = { platformProductId: products[at].productId }))
  return all
}

export function thousandProducts(world: World, goodsId: number) {
  // Gives ten values, 10 to 19 with the unit, separated by spaces like those in the sketches.
  // Three such specifications combine to 10 × 10 × 10 = 1,000 products.
  const ten = (unit: string) => Array.from({ length: 10 }, (_, at) => `${10 + at}${unit}`).join(' ')
  const sizes = { 口径: ten('厘米'), 高度: ten('寸'), 篾数: ten('道') }
  // Name and brief are empty because only `specs` and `products` of the result are used.
  const { specs, products } = made(world, goodsId, ['竹编篮筐', '', '', 'basket', 46, sizes])
  // Product ids count up from the goods' id: a thousand would reach those of other goods. So all but the first are new.
  return { specs, products: products.map((product, at) => (at ? { ...product, productId: world.newId() } : product)) }
}
