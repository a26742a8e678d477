/*
 * Turns the rows of the catalogue into full goods records with specifications, products, texts and
 * bookable days. makeGoods numbers the rows, makeGoodsIn finds the category and its first-level
 * ancestor, and makeOne computes the rest. Nearly all variety (pictures, stock, age) is computed
 * from the goods id instead of at random, so it is the same on each start. A row inserted in the
 * middle of the catalogue therefore shifts the ids and the look of the goods after it.
 */
import { clips } from '../../clips'
import { DAY, timeText } from '../../core'
import { brandOfStore } from '../brands/brands'
import type { Category } from '../catalogue/records'
import type { Store } from '../shop/records'
import { fresh } from './catalogue/fresh'
import { living } from './catalogue/living'
import { pantry } from './catalogue/pantry'
import type { Row } from './catalogue/row'
import type { Goods, Product, Spec } from './records'

/**
 * One tint per goods, taken by remainder: 1001 % 6 is 5, so goods 1001 is "rose". The list's
 * length and order decide which picture files are requested.
 */
const TINTS = ['cream', 'mint', 'peach', 'sky', 'sand', 'rose']
/**
 * Each goods shows all three views, but starts at a different one. For 1001 the order is board,
 * single, trio, so its main image is the board.
 */
const VIEWS = ['single', 'trio', 'board']

/** Goods with these pictures have a video. */
const FILMED: Record<string, { url: string }> = {
  'honey-pot': clips.honey,
  teapot: clips.tea,
  'red-paper-lantern': clips.lantern,
}

/** Storage advice and shelf life for each first-level category. */
const care: Record<string, [keep: string, life: string]> = {
  新鲜水果: ['阴凉通风，开封后冷藏', '7天内吃完口感最佳'],
  时令蔬菜: ['冷藏保鲜，叶菜用纸包好', '5天内吃完'],
  粮油干货: ['密封，避光防潮', '12个月'],
  肉禽蛋奶: ['冷藏或冷冻', '见包装日期'],
  水产海鲜: ['收到后立即冷藏或冷冻', '鲜活当天食用'],
  茶酒蜂蜜: ['密封，避光，远离异味', '24个月'],
  糕点零食: ['密封，阴凉处', '30天'],
  民间手作: ['避免暴晒和潮湿', '长期使用'],
  日用百货: ['干燥处存放', '长期使用'],
  农资园艺: ['干燥阴凉处，远离儿童', '当年使用'],
  乡村生活: ['提前一天预约', '购买后90天内有效'],
}

const sevenDays = { labelName: '七天无理由', description: '签收七天内，不影响二次销售的商品可以退货。' }
const spoiltPaid = { labelName: '坏果包赔', description: '签收24小时内拍照联系网店，坏多少赔多少。' }
const fast = { labelName: '48小时发货', description: '付款后48小时内发出，周日和节假日顺延。' }

/** Reads a specification such as "5斤装 10斤装+30": its values, with their surcharges in yuan. */
const valuesOf = (text: string) =>
  text.split(' ').map((value) => {
    // A value without "+" costs nothing extra: "5斤装 10斤装+30" gives surcharges of 0 and 30. As a
    // space separates the values, a name cannot contain one.
    const [name, more = '0'] = value.split('+')
    return { name, more: Number(more) }
  })

/**
 * Lists every choice of one index per specification, with the last one changing fastest: [2, 2]
 * gives [0,0], [0,1], [1,0], [1,1]. An empty list gives one empty choice, so goods without
 * specifications still get the one product that defaultProductId needs.
 */
const combinations = (counts: number[]): number[][] =>
  counts.reduce<number[][]>(
    (all, count) => all.flatMap((some) => Array.from({ length: count }, (_, at) => [...some, at])),
    [[]],
  )

function makeOne(row: Row, goodsId: number, category: Category, first: string, store: Store): Goods {
  const tint = TINTS[goodsId % TINTS.length]
  const pictures = VIEWS.map((_, at) => `/img/goods/${row.picture}-${VIEWS[(goodsId + at) % VIEWS.length]}-${tint}.svg`)
  const choices = Object.entries(row.specs).map(([specName, text]) => ({ specName, values: valuesOf(text) }))
  // Ids are built from the goods id to stay unique: the third value of the second specification of
  // goods 1001 is 1001102. This holds for up to 10 specifications with up to 100 values each.
  const specs: Spec[] = choices.map(({ specName, values }, at) => ({
    specId: goodsId * 10 + at,
    specName,
    specValueList: values.map(({ name }, n) => ({ specValueId: goodsId * 1000 + at * 100 + n, specValue: name })),
  }))
  // Product ids start at 100101 for goods 1001. Up to 100 combinations fit before they run into
  // those of goods 1002.
  const products: Product[] = combinations(choices.map(({ values }) => values.length)).map((picked, at) => {
    // Adds the surcharge of each chosen value to the row's price: 20 with a value "+30" gives 50,
    // and a market price of 62.5.
    const price = picked.reduce((sum, n, spec) => sum + choices[spec].values[n].more, row.price)
    // Unless the row sets a stock, it lies between 60 and 499. The first product of goods 1001
    // gets 60 + 37037 % 440 = 137.
    return {
      productId: goodsId * 100 + at + 1,
      goodsId,
      specValueIds: picked.map((n, spec) => specs[spec].specValueList[n].specValueId),
      specValues: picked.map((n, spec) => choices[spec].values[n].name).join(' '),
      productPrice: Number(price.toFixed(2)),
      marketPrice: Number((price * 1.25).toFixed(1)),
      // Every seventh combination is almost sold out, on purpose.
      productStock: row.more.stock ?? (at % 7 === 6 ? 3 : 60 + ((goodsId * 37 + at * 53) % 440)),
      productImage: pictures[at % 2],
    }
  })
  // Fails if the first-level category has no entry in `care`, so a new one must be added there
  // too.
  const [keep, life] = care[first]
  // Perishable goods get the promise for spoilt fruit in place of the seven-day return, and are
  // not delivered to two regions.
  const perishable = ['新鲜水果', '时令蔬菜', '肉禽蛋奶', '水产海鲜'].includes(first)
  return {
    goodsId,
    storeId: row.store,
    categoryId: category.categoryId,
    goodsName: row.name,
    goodsBrief: row.brief,
    mainImage: pictures[0],
    goodsPics: pictures,
    goodsVideo: FILMED[row.picture]?.url,
    brandName: brandOfStore(store.storeId),
    state: row.more.state ?? 3,
    isVirtualGoods: row.more.kind ?? 1,
    sales: row.sales,
    goodsParameterList: [
      { parameterName: '产地', parameterValue: store.areaInfo },
      { parameterName: '品类', parameterValue: category.categoryName },
      { parameterName: '保存', parameterValue: keep },
      { parameterName: '期限', parameterValue: life },
    ],
    specs,
    products,
    defaultProductId: products[0].productId,
    goodsDetails:
      `<p><strong>${row.brief}。</strong></p><p><img src="${pictures[1]}"></p>` +
      `<p>来自${store.areaInfo}${store.address}，${store.notice}</p><p><img src="${pictures[2]}"></p>` +
      `<table><tbody><tr><td>保存</td><td>${keep}</td></tr><tr><td>期限</td><td>${life}</td></tr></tbody></table>`,
    serviceLabels: perishable ? [spoiltPaid, fast] : [sevenDays, fast],
    forbidProvinceInfoList: perishable
      ? [
          { provinceName: '西藏自治区', cityName: '全部城市' },
          { provinceName: '新疆维吾尔自治区', cityName: '和田地区' },
        ]
      : [],
    periods:
      category.categoryName === '民宿'
        ? Array.from({ length: 60 }, (_, day) => {
            const date = new Date(Date.now() + day * DAY)
            // Friday, Saturday and Sunday cost 20% more, so 300 becomes 360. Days 4, 13, 22 and so
            // on are booked out.
            const weekend = [0, 5, 6].includes(date.getDay())
            return {
              date: timeText(date).slice(0, 10),
              price: Math.round(row.price * (weekend ? 1.2 : 1)),
              stock: day % 9 === 4 ? 0 : 4,
            }
          })
        : [],
    createTime: timeText(Date.now() - ((goodsId * 17) % 400) * DAY),
  }
}

export function makeGoodsIn(row: Row, goodsId: number, categoryName: string, categories: Category[], store: Store) {
  // Applied twice, this climbs from the third level to the first, whose name is the key into
  // `care`.
  const parent = (of: Category) => categories.find((one) => one.categoryId === of.parentId)!
  const category = categories.find((one) => one.grade === 3 && one.categoryName === categoryName)!
  return makeOne(row, goodsId, category, parent(parent(category)).categoryName, store)
}

/** Creates the goods, with ids from 1001 on in the order of the catalogue. */
export function makeGoods(stores: Store[], categories: Category[]): Goods[] {
  let goodsId = 1000
  // If two catalogue parts used the same category name, the later one would replace the rows of
  // the earlier.
  return Object.entries({ ...fresh, ...pantry, ...living }).flatMap(([name, rows]) =>
    rows.map((row) =>
      makeGoodsIn(
        row,
        ++goodsId,
        name,
        categories,
        stores.find((store) => store.storeId === row.store)!,
      ),
    ),
  )
}
