import type { ShallowRef } from 'vue'
import {
  seckillGetIndexSeckillInfo,
  seckillListStoreGoods,
  seckillRandomGoodsList,
  type IndexSeckill,
} from '@/api/promotion/front/seckill'
import { spellList, spellListStoreGoods } from '@/api/promotion/front/spell'
import { headlinesGetLevelHeadlinesIndex } from '@/api/system/front/headlines'
import type { DecoItem } from '@/components/deco/types'
import { serverNow } from '@/platform/serverTime'
import { parseTime } from '@/utils/countdown'
import { accepted, dataOf, isRefusal, reportRefusal, sayNothing, type Answer } from '@/utils/request'
import type { Id } from '@/utils/types'

/*
 * A decoration names some contents only by id: seckill goods, group-buy goods (拼团) and a region's headlines.
 * They are loaded separately and then written into the page's list of items.
 */

export type DecoList = ShallowRef<DecoItem[] | null | undefined>

const GOODS_STYLE = 9
const GOODS = { home: 3, topic: 4, shop: 4 }
const ALL = 10_000
const LEVELS = ['', 'provinceCode', 'cityCode', 'areaCode', 'townCode', 'communityCode', 'villageCode']
const REGIONAL = 2
const SINGLE = 1

const shows = (item: DecoItem, goods: string) =>
  item.type === 'tupianzuhe' && item.url_type === goods && Number(item.sele_style) === GOODS_STYLE

/** Returns the time until a seckill begins or, if it runs, until it ends. */
export function seckillTime({ state, startTime, endTime }: IndexSeckill, now = serverNow()) {
  const moment = parseTime(state === '0' ? startTime : endTime) || now
  const seconds = Math.max(0, (moment - now) / 1000)
  const whole = Math.trunc
  return {
    d: whole(seconds / 86400),
    h: whole((seconds / 3600) % 24),
    m: whole((seconds / 60) % 60),
    s: whole(seconds % 60),
  }
}

/** Returns the request for a notice's headlines: the codes of its regions by level, without the country. */
export function areaCodes(item: DecoItem) {
  const areas: { level_id?: Id }[] = item.info?.decoVillageMarketAreaList ?? []
  const parts = areas.map(({ level_id }) => String(level_id ?? '').split('_'))
  const codes = LEVELS.map((name, at) => [name, [...new Set(parts.map((one) => one[at]))].filter(Boolean).join(',')])
  return { showLevel: item.showLevel, pageSize: ALL, ...Object.fromEntries(codes.filter(([name, all]) => name && all)) }
}

const isRegional = ({ type, publication_type, info }: DecoItem) =>
  type === 'gonggao' && Number(publication_type) === REGIONAL && !!info?.decoVillageMarketAreaList?.length

function change(list: DecoList, isMeant: (item: DecoItem) => unknown, fields: Partial<DecoItem>) {
  if (list.value) list.value = list.value.map((item) => (isMeant(item) ? { ...item, ...fields, waiting: false } : item))
}

/** Writes a response into all blocks for which `isMeant` is true. The list may have changed since the request. */
async function fill<T>(
  list: DecoList,
  isMeant: (item: DecoItem) => boolean,
  asked: Promise<Answer<T | null>>,
  read: (data: T) => Partial<DecoItem>,
  report = sayNothing,
) {
  const data = await dataOf(asked, null).catch((failure) => {
    report(failure)
    return isRefusal(failure) ? null : undefined
  })
  // The goods of an ended activity disappear. After a lost response they stay.
  const nothing = data === null ? { list: undefined } : {}
  change(list, isMeant, data ? read(data) : nothing)
}

/** Loads a seckill's goods and, on the home tab, its state and time. `ahead` is a response that has already loaded. */
function getSkellList(list: DecoList, seckillId: Id, place: keyof typeof GOODS, ahead?: Answer<IndexSeckill | null>) {
  const isMeant = (item: DecoItem) => shows(item, 'seckill') && String(item.info?.seckillId ?? '') === String(seckillId)
  if (place === 'topic') {
    return fill(list, isMeant, seckillRandomGoodsList({ seckillId }), (data) => ({
      list: data.list?.slice(0, GOODS.topic),
    }))
  }
  const asked = ahead ? Promise.resolve(ahead) : seckillGetIndexSeckillInfo({ seckillId })
  return fill(list, isMeant, asked, (data) => ({
    list: data.randomSeckillGoodsList?.slice(0, GOODS.home),
    seckillInfo: { ...data, ...seckillTime(data) },
  }))
}

const getSpellGroup = (list: DecoList) =>
  fill(
    list,
    (item) => shows(item, 'spell_group'),
    spellList(),
    ({ goodsList }) => ({ list: goodsList?.slice(0, GOODS.topic) }),
  )

/** Returns how a shop's seckill or group-buy block is loaded. The block shows only goods of that shop. */
function shopSourceOf(list: DecoList, item: DecoItem, storeId: Id) {
  const asked = { storeId, pageSize: GOODS.shop }
  const first = (goods?: object[]) => ({ list: goods?.slice(0, GOODS.shop) })
  const seckillOf = (one: DecoItem) => (shows(one, 'seckill') ? String(one.info?.seckillId ?? '') : undefined)
  const seckillId = seckillOf(item)
  if (seckillId !== undefined) {
    const isMeant = (one: DecoItem) => seckillOf(one) === seckillId
    const ask = () =>
      fill(list, isMeant, seckillListStoreGoods({ seckillId, ...asked }), (data) => first(data.list), reportRefusal)
    return { key: `seckill ${seckillId}`, ask }
  }
  const isPin = (one: DecoItem) => shows(one, 'spell_group')
  const ask = () => fill(list, isPin, spellListStoreGoods(asked), (data) => first(data.goodsList), reportRefusal)
  return isPin(item) ? { key: 'spell', ask } : undefined
}

/** Loads a notice's headlines. They go to all notices with the same regions, even if the list has changed meanwhile. */
function getLeadList(list: DecoList, notice: DecoItem) {
  const codes = areaCodes(notice)
  const key = JSON.stringify(codes)
  const isMeant = (item: DecoItem) => isRegional(item) && JSON.stringify(areaCodes(item)) === key
  return fill(list, isMeant, headlinesGetLevelHeadlinesIndex(codes), (headlines) => ({
    leadList: headlines.map(({ title }) => title),
    leadlist_data: headlines,
  }))
}

/** Adds to a notice the id of its published headline and, if it shows only one headline, that headline's title. */
export function prepareNotice(
  item: DecoItem,
  index: number,
  headlines: { id: Id; indexMark: string }[] | null = [],
): DecoItem {
  const headlinesId = headlines?.filter(({ indexMark }) => indexMark === `${index}_0`).at(-1)?.id
  const isSingle = Number(item.publication_type) === SINGLE && [1, 2].includes(Number(item.jump_type))
  return { ...item, headlinesId, ...(isSingle && { leadList: [item.front_page_title] }) }
}

/** Loads the blocks of a decorated page whose contents are not part of the decoration. */
export function useLiveBlocks(list: DecoList, place: keyof typeof GOODS, storeId: Id = '') {
  const underway = new Set<string>()
  /** Set by `giveUp`. The next `fillBlocks` then loads all blocks again. */
  let gaveUp = false
  const ahead = new Map<Id, Promise<Answer<IndexSeckill | null> | void>>()

  /** Returns how a block is loaded, or undefined if it needs no loading. Blocks with the same key share one request. */
  function sourceOf(item: DecoItem): { key: string; ask: () => Promise<void> } | undefined {
    if (place === 'shop') return shopSourceOf(list, item, storeId)
    const seckillId = item.info?.seckillId ?? ''
    if (shows(item, 'seckill') && (seckillId || place === 'topic')) {
      const early = ahead.get(seckillId)
      const show = (answer: Answer<IndexSeckill | null> | void) =>
        getSkellList(list, seckillId, place, answer ?? undefined)
      return { key: `seckill ${seckillId}`, ask: () => early?.then(show) ?? show() }
    }
    if (shows(item, 'spell_group')) return { key: 'spell', ask: () => getSpellGroup(list) }
    if (isRegional(item)) return { key: JSON.stringify(areaCodes(item)), ask: () => getLeadList(list, item) }
  }

  return {
    /** Marks a block that still has to be loaded. The page then reserves space for it. */
    awaiting: (item: DecoItem): DecoItem => (sourceOf(item) ? { ...item, waiting: true } : item),

    /**
     * Loads the marked blocks; with `anew`, all of them. `known` is false for the decoration stored on the last visit.
     * Its seckill may be over, so the seckill's goods appear only if the new decoration has the same seckill.
     */
    fillBlocks({ anew = false, known = true } = {}) {
      for (const item of list.value ?? []) {
        const source = (anew || gaveUp || item.waiting) && sourceOf(item)
        if (!source || underway.has(source.key)) continue
        if (!known && shows(item, 'seckill')) {
          const { seckillId } = item.info!
          ahead.set(seckillId, accepted(seckillGetIndexSeckillInfo({ seckillId })).catch(sayNothing))
          continue
        }
        underway.add(source.key)
        void source.ask().finally(() => underway.delete(source.key))
      }
      if (known) {
        ahead.clear()
        gaveUp = false
      }
    },

    /** For a failed load of the decoration: blocks without a running request stop waiting. */
    giveUp() {
      gaveUp = true
      ahead.clear()
      change(list, (item) => item.waiting && !underway.has(sourceOf(item)!.key), {})
    },
  }
}
