/*
 * Answers the calls for platform-wide content, such as settings, regions, agreements, couriers and
 * decorated pages. Each handler takes what it needs from the call and reads the world or the
 * tables of the areas. Lists go out through `paged` or `whole`. A lookup that finds nothing
 * refuses with a code and a message, or falls back to an empty string or null.
 */
import { ids, paged, refuse, sameId, whole, type Routes } from '../core'
import { agreements } from '../areas/boot/agreements'
import { decoAnswer, decoPages } from '../areas/home/deco'
import { pointsMall } from '../areas/points/deco'
import { reasons } from '../areas/order/reasons'
import { regionsBelow } from '../areas/address/regions'
import { topics } from '../areas/topic/topics'
import { storeOf } from '../areas/goods/find'
import { headlines, recommended } from '../areas/promotion/liveBlocks'

/**
 * The position gives the id: the first courier has expressId 1. Add new ones at the end, or the
 * ids of the others shift.
 */
const couriers = ['邮政快递', '乡镇专线', '冷链速运', '村邮站自取']

/**
 * `getSettings` answers by position, with '' for an unset name, so that no value slips to another
 * name. `deco/index` tries the topic in the setting `home_topic` before the standard home page.
 */
export default {
  'GET setting/getSettings': ({ world, data }) => ids(data.names).map((name) => world.settings[name] ?? ''),
  'GET setting/getBlessingCoverList': (call) =>
    paged(
      call,
      ['red-envelope-rose', 'honey-pot-cream', 'cherry-blossom-mint', 'basket-peach'].map((name, at) => ({
        coverId: at + 1,
        coverPath: `/img/cover/${name}.svg`,
      })),
    ),
  'GET region/getRegionByParentCode': (call) => whole(call, regionsBelow(String(call.data.parentCode ?? ''))),
  'GET agreement/detail': ({ data }) =>
    agreements.find((one) => one.agreementCode === data.agreementCode) ?? refuse(255, '协议不存在'),
  'GET agreement/list': (call) =>
    paged(
      call,
      agreements.map(({ agreementCode, title }) => ({ agreementCode, title })),
    ),
  'GET reason/list': (call) =>
    whole(
      call,
      reasons.filter((row) => !call.data.type || sameId(row.type, call.data.type)),
    ),
  'GET express/list': (call) =>
    paged(
      call,
      couriers.map((expressName, at) => ({ expressId: at + 1, expressName })),
    ),
  'POST system/employee/recordActivity': () => null,
  'GET deco/index': ({ world, data }) => ({
    ...decoAnswer(
      data.type === 'integral' ? pointsMall(world) : (topics[world.settings.home_topic] ?? decoPages.home)(world),
    ),
    siteName: world.settings.basic_site_name,
  }),
  'GET recommend/index/type': ({ member }) => !!member(),
  'GET recommend/index/goodsList': (call) => paged(call, recommended(call.world)),
  'POST headlines/getLevelHeadlinesIndex': (call) => whole(call, headlines),
  'GET deco/special': ({ world, data }) => (topics[data.decoId] ? decoAnswer(topics[data.decoId](world)) : null),
  'GET deco/storeIndex': ({ world, data }) => {
    // An unknown shop ends in `refuse`, so the next line can rely on `store`.
    const store = storeOf(world, data.storeId) ?? refuse(257, '网店已关闭')
    return decoAnswer(decoPages.shop(world, store.storeId))
  },
  'GET deco/lubotuAuth': ({ guest }) => !!guest(),
} satisfies Routes
