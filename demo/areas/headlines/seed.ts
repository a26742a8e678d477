/*
 * Creates the headlines of the platform, of regions and of shops from short rows. The two tables
 * group rows by place name and by shop id; makeHeadlines tags each row with its owner, joins them
 * into one list and fills in defaults. The position in that list yields id, order, views and
 * times, so moving a row changes these for the rows behind it.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { placesIn } from '../address/regions'
import { goodsLink, link } from '../home/decoParts'
import { AUDIT } from './headlines'
import type { Headline } from './records'

/**
 * A string is the text of the headline, an object the link it opens. The third entry overrides any
 * default.
 */
type Row = [title: string, contentOrLink: string | { url_type: string }, more?: Partial<Headline>]

const SONGYANG = '浙江省丽水市松阳县'
const policy = { tagId: 2 }

/**
 * The key names a full path of places, and the rows belong to the last place in it: those under
 * the key ending in 古市镇 are for the town, not the county.
 */
const ofAreas = (world: World): Record<string, Row[]> => ({
  浙江省丽水市: [
    ['丽水山耕年货大集周六开市', '九县市区一百二十家农户进城摆摊，地点在处州府城广场。'],
    ['山区物流补贴开始申报', '农产品上行每单补贴一元，向所在乡镇便民服务中心申报。', policy],
  ],
  浙江省杭州市: [['天目山冬笋进入采挖旺季', '今年是大年，地头价比去年低两成。']],
  陕西省延安市: [['洛川苹果入库量创新高', '全县冷库已存果六十万吨，可一直供应到明年五月。']],
  福建省宁德市: [['福鼎白茶产地直供', link('keyword', '白茶')]],
  [SONGYANG]: [
    [
      '古市镇明日逢墟，新增停车位两百个',
      '明日农历逢四，古市镇照常开墟。镇政府在松阴溪北岸新辟临时停车场，新增车位两百个，墟日免费停放。\n兴隆街六时至十三时禁止机动车通行，请赶墟的乡亲从北桥绕行。',
      { lookNum: 2380 },
    ],
    ['松阳香榧开摘，联合馆统一收购价公布', '一级鲜果每斤十二元，二级每斤九元，现款现结。'],
    ['冬季防火提醒：上坟祭祖请用鲜花', '即日起至清明，林区禁止一切野外用火。'],
    ['霜降后的红富士到货', goodsLink(world, '洛川红富士'), { lookNum: 41 }],
    ['逛逛松阳助农联合馆', { url_type: 'webShop', url: '', info: 114 } as { url_type: string }, { lookNum: 1204 }],
    ['会员领券日', link('voucher_center')],
    [
      '会员专读：今冬茶园管护手册',
      link('url', 'https://example.com/tea?from=headline'),
      { login_check: true, lunbo_check_id: 1 },
    ],
    ['助农专场开场', link('putong_active', '', { seckillId: 1 })],
    ['本周菜价平稳', link('')],
    ['县城至四都乡班车加密', '墟日早班提前到六点，每半小时一班。'],
    ['浙南茶叶市场春节休市安排', '腊月廿六起休市，正月初八恢复交易。'],
    ['快递进村再添十二个点', '寄件与县城同价，当天下午四点前交寄当天发出。'],
    ['茶园机械购置补贴提高到四成', '采茶机、修剪机均在补贴之列，凭发票到县农业农村局办理。', policy],
  ],
  [`${SONGYANG}古市镇`]: [['兴隆街摊位下月重新抽签', '有意摆摊的农户请在二十五日前到市场办登记。']],
  [`${SONGYANG}四都乡`]: [['四都萝卜开挖', '高山萝卜经霜更甜，欢迎到地头自己拔。']],
  [`${SONGYANG}四都乡西坑村`]: [['西坑村周日晒秋', '村口晒场对游客开放，中午有长桌宴。']],
  [`${SONGYANG}古市镇红旗村水口`]: [['水口自然村周五停水半天', '更换进村水管，请提前储水。']],
})

/**
 * Also sets `state` to 0, because the defaults would show the headline.
 */
const refused = (failReason: string) => ({ auditState: AUDIT.refused, state: 0, failReason })

/**
 * The explicit `auditTime: undefined` of the pending row is needed: spread last, it removes the
 * default time, so the seller sees no audit result yet.
 */
const ofShops = (world: World): Record<number, Row[]> => ({
  101: [
    ['年货节开场', '米面粮油满99减10'],
    ['古市镇自提点搬家', '新址在兴隆街18号'],
    ['雨雪天配送提醒', ''],
  ],
  102: [['霜降后的红富士开摘了', goodsLink(world, '洛川红富士'), { content: '今年糖度更高' }]],
  103: [['周三歇园一天', '当天的订单周四一早采摘发出']],
  112: [['堂食扫桌码下单', '现烤点心十分钟上桌']],
  113: [
    ['今年的冬蜜割好了', '一共只有八十斤，老客人先到先得。'],
    ['草莓采摘季', link('keyword', '草莓'), { state: 0 }],
    [
      '小院春节照常接待',
      '除夕到初六都有房，年夜饭请提前三天说。',
      { auditState: AUDIT.pending, state: 0, auditTime: undefined },
    ],
    ['全网最好的青梅酒', '自家梅子泡了三年。', refused('标题含有“最好”等绝对化用语')],
  ],
})

export function makeHeadlines(world: World): Headline[] {
  // Has neither shop nor region, and gets the fixed id 1, which the page for published headlines
  // asks for.
  const published: Row = ['墟里助农专场今晚八点开始', '九省十三家网店的当季好货按活动价开卖，数量有限，售完即止。']
  const owned = (owner: Partial<Headline>) => (row: Row) => ({ row, owner })
  // Object keys are strings, so shop ids are converted back to numbers; ownHeadlines compares them
  // strictly.
  const all = [
    owned({ id: 1 })(published),
    ...Object.entries(ofAreas(world)).flatMap(([place, rows]) =>
      rows.map(owned({ regionCode: placesIn(place).at(-1)!.regionCode })),
    ),
    ...Object.entries(ofShops(world)).flatMap(([storeId, rows]) => rows.map(owned({ storeId: Number(storeId) }))),
  ]
  // Owner and extra fields are spread last so that they win over the defaults. The row at position
  // 2 gets id 6502 and 30 + 274 = 304 views, and was created 13 hours ago and audited 11 hours
  // ago. Text rows still carry valid JSON in `urlInfo`, that of an empty string.
  return all.map(({ row: [title, target, more], owner }, at) => ({
    id: 6500 + at,
    tagId: 1,
    title,
    imgPath: '',
    ...(typeof target === 'string'
      ? { clickType: 1, content: target, urlType: '', urlInfo: '""' }
      : { clickType: 2, content: '', urlType: target.url_type, urlInfo: JSON.stringify(target) }),
    sort: at,
    lookNum: 30 + ((at * 137) % 600),
    state: 1,
    auditState: AUDIT.passed,
    auditTime: timeText(Date.now() - (at * 5 + 1) * HOUR),
    createTime: timeText(Date.now() - (at * 5 + 3) * HOUR),
    ...owner,
    ...more,
  }))
}
