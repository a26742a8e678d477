/*
 * Seeds the regional activities and the special prices of their goods. The prices are derived from
 * goods already in the world, and both kinds of record are joined by `usualId`. The goods and any
 * earlier activity for the tangerines must therefore exist before the prices are made.
 */
import { DAY, timeText } from '../../core'
import type { World } from '../../world'
import { goodsOf } from '../goods/find'
import { goodsLink, link, slide } from '../home/decoParts'
import type { UsualPrice } from '../promotion/records'
import { townsOfSongyang } from './places'
import type { UsualActivity } from './records'

/**
 * The place in `GOODS` is added to this number, so the duck eggs, third in the list, get 23003.
 * Reordering the list changes the ids, and with them the goods that the hook's default of 23001
 * refers to.
 */
const FIRST_ID = 23_001

const [APPLES, DUCK_EGGS, TANGERINES] = [1001, 1040, 1009]
/** Goods 1052 (sold out) and 1134 (display only) are here on purpose. */
const GOODS = [
  ...[APPLES, 1008, DUCK_EGGS, TANGERINES, 1024, 1069, 1058, 1076, 1052, 1096, 1101, 1134, 1089],
  ...[1004, 1057, 1079, 1060, 1037, 1066, 1061, 1080, 1053, 1102, 1126, 1090],
]

export function makeUsualPrices(world: World): UsualPrice[] {
  return GOODS.map((goodsId, at) => {
    const { products } = goodsOf(world, goodsId)!
    // Tangerines take over the prices and the buying limit of the activity they are already in. If
    // there is none, they are treated like the other goods.
    const seckill = goodsId === TANGERINES ? world.activities.find((one) => one.goodsId === goodsId) : undefined
    // On purpose: the second kind of apples takes no part, the third is sold out.
    const offered = products.filter((_, place) => goodsId !== APPLES || place !== 1)
    // Prices and stocks are both built from `offered`, so they have the same product ids as keys.
    const byProduct = (valueOf: (product: (typeof products)[number]) => number) =>
      Object.fromEntries(offered.map((one) => [one.productId, valueOf(one)]))
    // The usual price is about 85% of the normal one, rounded down to a multiple of 0.5: 42 * 1.7
    // = 71.4, then 71 / 2 = 35.5. The stock is at most 60, even if the goods has more.
    return {
      usualId: 1,
      promotionId: FIRST_ID + at,
      promotionType: 106,
      promotionName: '助农专场',
      goodsId,
      startTime: timeText(Date.now() - 3 * DAY),
      endTime: timeText(Date.now() + 12 * DAY),
      prices: byProduct((one) => seckill?.prices[one.productId] ?? Math.floor(one.productPrice * 1.7) / 2),
      stocks: byProduct((one) => (goodsId === APPLES && one === products[2] ? 0 : Math.min(60, one.productStock))),
      buyLimit: goodsId === DUCK_EGGS ? 2 : (seckill?.buyLimit ?? 0),
      saleNum: 0,
    }
  })
}

/**
 * The link's address goes into `linkUrl`, and the remaining details go into `data` as JSON text.
 */
const banner = (picture: string, { url_type, url, info }: { url_type: string; url: unknown; info: object }) => ({
  bannerImagePath: picture,
  data: JSON.stringify({ url_type, info }),
  linkUrl: String(url),
})

/**
 * The second activity is almost empty: it has no rule, banners or areas, and `makeUsualPrices`
 * gives it no goods.
 */
export const makeUsualActivities = (world: World): UsualActivity[] => [
  {
    usualId: 1,
    name: '助农专场 产地好货直达',
    picture: '/img/logo/sunflower-yellow.svg',
    rule: '<p>一、活动商品由各地网店产地直发，按活动价结算。</p><p>二、活动库存有限，售完即止；部分商品<b>每人限购</b>，以下单时的提示为准。</p><p>三、生鲜商品如有损坏，请在签收后48小时内申请售后。</p>',
    banners: [
      banner(slide('sunflower-yellow', '助农专场', '产地好货 八五折起'), link('keyword', '苹果')),
      banner(slide('red-apple-rose', '洛川红富士', '霜降后现摘'), goodsLink(world, '洛川红富士')),
      banner(slide('ticket-red', '先领券再赶墟', '会员专享'), link('voucher_center')),
      banner(slide('leaf-green', '春茶墟预告', '敬请期待'), link('putong_active', '', { seckillId: 2 })),
      banner(slide('handshake-sky', '乡村振兴资讯', '去浏览器看看'), link('url', 'https://example.com/news')),
    ],
    moreAreas: townsOfSongyang(),
  },
  { usualId: 2, name: '春茶墟', picture: '/img/logo/leaf-green.svg', rule: '', banners: [], moreAreas: [] },
]
