/*
 * Registers the ads area: seeded records, settings, prepared states, hooks and the pages to open.
 * The hooks play the parts that one member cannot: the platform that audits, and the other members
 * who join. Both find their record in the world, refuse what does not fit, and leave the change to
 * `decide` or `addJoin`.
 */
import { defineArea } from '../../area'
import { refuse, sameId } from '../../core'
import { memberOf } from '../account/find'
import { decide } from './audit'
import { addJoin, detailStatus, hasJoined, lotteryOf } from './lottery'
import {
  addOffers,
  addPacketGoods,
  DRAWN_AD,
  makeAudits,
  makeLotteries,
  makePrizes,
  makeVisitors,
  OFFER_SHOP,
  ONE_SHORT,
  OPEN_AD,
  REGULAR,
  tellJoins,
  UPCOMING,
  VISITOR_IDS,
} from './seed'

/**
 * `as const` keeps the literal type 'seller' instead of a general string.
 */
const side = 'seller' as const
/**
 * The extra query must bring its own "&", as in '&bargainType=1'.
 */
const offers = (query: string) => ({ query: `storeId=${OFFER_SHOP}${query}`, state: 'shop-offers' })
/**
 * Ads and red packets have the same seller pages under different zones. The last three show the
 * figures of one activity, so they need its id.
 */
const sellerPages = (zone: string, id: number) => ({
  [`/${zone}/index`]: { side },
  [`/${zone}/coupon`]: { side },
  ...Object.fromEntries(['pv', 'member', 'lottery'].map((list) => [`/${zone}/${list}`, { side, query: `id=${id}` }])),
})

export default defineArea({
  records: { adLotteries: makeLotteries, adAudits: makeAudits, adVisits: () => [] },
  adds: { members: makeVisitors, coupons: makePrizes },
  history: tellJoins,
  settings: {
    ad_setting: JSON.stringify({
      videoSize: 100,
      copywrit: '看视频，抽墟券，快来一起趁墟',
      posterImg: '/img/poster/red-paper-lantern-peach.svg',
    }),
    ad_store_daily_limit: '3',
    ad_daily_limit: '4',
  },
  states: {
    'shop-offers': { about: 'Shop 102 has seckills, special prices and discounts in every state', run: addOffers },
    'packet-goods': { about: 'The member’s shop has all kinds of goods for goods packets', run: addPacketGoods },
  },
  hooks: {
    'ad-audit': {
      about:
        'The platform audits an ad or a red packet, by default the newest waiting one. auditStatus: 2 passed, 3 refused, 4 must be submitted again',
      fields: { id: '', auditStatus: '2', remarks: '', opinion: '' },
      run({ world, data }) {
        // Audits that already have a verdict are left out, so none can be decided twice.
        const waiting = world.adAudits.filter(({ auditStatus }) => auditStatus === 1)
        // Without an id, the first waiting audit matches. `fileAudit` adds at the front, so this
        // is the one filed last. An id may also be the audit's `psn`.
        const audit =
          waiting.find(({ id, psn }) => !data.id || sameId(id, data.id) || psn === data.id) ??
          refuse(255, '没有待审核的记录')
        const auditStatus = Number(data.auditStatus ?? 2)
        // Checked before `decide`, which would store any number it is given.
        if (![2, 3, 4].includes(auditStatus)) refuse(255, '审核状态只能是2、3或4')
        decide(world, audit, { auditStatus, remarks: data.remarks, opinion: data.opinion })
        // The id is that of the activity, not of the audit. It is undefined when a new activity is
        // turned down.
        return { id: audit.adLotteryId }
      },
    },
    'ad-join': {
      about: 'Other members join an ad or a red packet, until its winners are drawn',
      fields: { id: String(ONE_SHORT), count: '1' },
      run({ world, data }) {
        const ad = lotteryOf(world, data.id)
        // Without a member, a running activity reads as 2 and not as 6, the code for someone who
        // has joined.
        if (detailStatus(ad) !== 2) refuse(255, '活动不在进行中')
        // Leaves out visitors who have joined, because `addJoin` itself does not look for
        // duplicates.
        const others = VISITOR_IDS.filter((id) => !hasJoined(ad, memberOf(world, id)))
        // `winners` is tested again before each join, since any join can trigger the draw. With a
        // count of 5 and two places left, two visitors join. Calling `addJoin` directly passes
        // over the daily limits and the need to follow the shop. A count of 0 or a text that is no
        // number becomes 1.
        for (const id of others.slice(0, Number(data.count) || 1)) if (!ad.winners) addJoin(world, ad, id)
        return { joined: ad.joins.length, drawn: !!ad.winners }
      },
    },
  },
  accounts: [{ mobile: REGULAR.mobile, about: 'Has joined ads and red packets with every outcome' }],
  openings: {
    '/ad_active/index': {},
    '/ad_active/store_search': {},
    '/ad_active/ad_xu_dao_time': {},
    '/ad_active/ad_seckill': offers(''),
    '/ad_active/ad_discount': offers('&bargainType=1'),
    '/ad_active/redPacket_detail': { query: `id=${ONE_SHORT}` },
    '/ad_active/detail': { query: `id=${OPEN_AD}` },
    '/ad_active/record': { as: REGULAR.mobile },
    '/ad_active/winners': { query: `id=${DRAWN_AD}` },
    ...sellerPages('seller_ad', DRAWN_AD),
    ...sellerPages('seller_packet', 6814),
    '/seller_ad/add': { side, query: 'type=getDetail&id=6823' },
    '/seller_packet/add': { side, query: `type=getDetail&id=${UPCOMING}` },
    '/seller_packet/goodsSelect': { side, state: 'packet-goods' },
  },
})
