/*
 * Describes one demo area to `defineArea`: extra activities, an ended seckill stage, the settings
 * that open the zones, a state that closes them, and the pages to open with their queries.
 */
import { defineArea } from '../../area'
import { FIRST_SECKILL } from '../promotion/platform'
import { addEndedStage, moreActivities } from './seed'

/**
 * `zoneList` opens a zone only while its setting is exactly '1', so the '0' written below closes
 * the pin, presale and ladder lists.
 */
const SWITCHES = ['seckill_is_enable', 'spell_is_enable', 'presale_is_enable', 'ladder_group_is_enable']

export default defineArea({
  adds: { activities: moreActivities },
  history: addEndedStage,
  settings: {
    spell_is_enable: '1',
    presale_is_enable: '1',
    ladder_group_is_enable: '1',
    seckill_user_activity_rule:
      '1. 秒杀商品数量有限，先到先得。\n2. 下单后请在15分钟内付款，超时订单自动取消。\n3. 预约后，开抢前5分钟提醒您。',
  },
  states: {
    'zones-closed': {
      about: 'Seckill, presale, pin groups and ladder groups are switched off',
      // Overwrites the settings of the given world in place, after which `zoneList` refuses with
      // 258.
      run: (world) => SWITCHES.forEach((name) => (world.settings[name] = '0')),
    },
  },
  openings: {
    '/expackage/seckill/seckill': { query: `seckillId=${FIRST_SECKILL}` },
    '/expackage/seckill/storeSeckill': { query: 'storeId=103' },
    '/standard/presale/index/list': {},
    '/standard/ladder/index/index': {},
    '/standard/pinGroup/index/index': {},
    '/standard/pinGroup/index/storeIndex': { query: 'storeId=104' },
    '/standard/presale/agreement/agreement': {},
    '/standard/ladder/agreement/agreement': {},
    '/standard/rank/aggr': {},
    '/standard/rank/detail': { query: 'rankId=11' },
  },
})
