/*
 * Decides what the buttons of seckill rows say and runs the seckill page. The switch is read
 * first, and only if it is on are the stages and the banner requested. The loaded stages select
 * one stage, whose id is shared with the goods list, so `changeList` sets it before reloading.
 * Showing the page again refreshes the goods of that stage.
 */
import { ref } from 'vue'
import {
  seckillBanner,
  seckillGetSeckillLabel,
  seckillGetSeckillStage,
  seckillGoodsList,
  type SeckillRow,
  type SeckillStage,
} from '@/api/promotion/front/seckill'
import { settingGetSettings } from '@/api/system/front/setting'
import type { BannerLink } from '@/components/deco/links'
import { usePage } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { usePagedList } from '@/utils/pagedList'
import { accepted, dataOf, Refusal, reportFailure, rowsOf, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'

export const [COMING, RUNNING, OVER] = [1, 2, 3]
export const STAGE_WORDS: Record<number, string> = { [COMING]: '即将开始', [RUNNING]: '正在秒杀', [OVER]: '已结束' }

export interface RowWord {
  text: string
  /** Action of the button. If absent, the button opens the goods, like the rest of the row. */
  does?: 'remind' | 'regret'
  kind: 'main' | 'outline' | 'soft' | 'plain'
}

/**
 * Only a running row can be sold out by its progress, which is text and has to be exactly "100%".
 */
const isSoldOut = ({ state, secKillProgress }: SeckillRow) => state === RUNNING && secKillProgress === '100%'

export function zoneWord(row: SeckillRow): RowWord | undefined {
  // Stock is checked before the state, so a coming row without stock offers no reminder. A missing
  // stock becomes NaN and counts as none.
  if (isSoldOut(row) || !Number(row.seckillStock) || !Number(row.productStock)) return { text: '已抢光', kind: 'plain' }
  if (row.state === OVER) return { text: '已结束', kind: 'plain' }
  if (row.state === RUNNING) return { text: '立即抢购', kind: 'main' }
  if (row.state !== COMING) return undefined
  return {
    does: 'remind',
    ...(row.isRemind ? { text: '已预约抢购', kind: 'soft' } : { text: '预约抢购', kind: 'outline' }),
  }
}

/**
 * Ignores the stock, unlike `zoneWord`: a coming row with `productStock` 0 still offers a
 * reminder. Rows that are over get no button text.
 */
export function shopWord(row: SeckillRow): RowWord | undefined {
  if (isSoldOut(row)) return { text: '已抢完', kind: 'plain', does: 'regret' }
  if (row.state === RUNNING) return { text: '去抢购', kind: 'main' }
  if (row.state !== COMING) return undefined
  return {
    does: 'remind',
    ...(row.isRemind ? { text: '取消提醒', kind: 'soft' } : { text: '设置提醒', kind: 'outline' }),
  }
}

/** Returns the stage named in the link, or else the last one that is running, or else the first. */
export function firstStage(stages: SeckillStage[], entered?: Id): SeckillStage | undefined {
  // Copied first, because `reverse` would reorder the caller's array. For the states 3, 2, 2, 1
  // the search from the end finds the third stage.
  const latest = [...stages].reverse()
  return (
    latest.find(({ stageId }) => String(stageId) === String(entered)) ??
    latest.find(({ state }) => state === RUNNING) ??
    stages[0]
  )
}

export function bannerEntries(text?: string | null): (BannerLink & { imgUrl: string })[] {
  try {
    const entries: unknown = JSON.parse(text || '[]')
    // Valid JSON may still be an object or contain null, hence both checks.
    return Array.isArray(entries) ? entries.filter((entry) => entry?.imgUrl) : []
  } catch {
    return []
  }
}

/**
 * Undefined if the answer has no rows. The switch then counts as off, since Number(undefined) is
 * NaN.
 */
const setting = async (names: string) => (await rowsOf(settingGetSettings({ names })))[0]

export const useSeckillSwitch = (opened?: () => void) =>
  useLoad(async () => Number(await setting('seckill_is_enable')) === 1, {
    onLoad: (isOpen) => isOpen && opened?.(),
    report: sayNothing,
  })

/** Returns null for code 255, which means that there is no such seckill. Throws all other failures again. */
function noneIfMissing(failure: unknown) {
  if (failure instanceof Refusal && Number(failure.code) === 255) return null
  throw failure
}

export function useSeckillZone() {
  const page = usePage()
  // An empty parameter becomes undefined, like a missing one.
  const [seckillId, productId, entry] = ['seckillId', 'productId', 'stageId'].map((key) => page.query[key] || undefined)
  const stageId = ref(entry ?? '')

  const goods = usePagedList(
    ({ current, stageId }) => seckillGoodsList({ current, labelId: 0, stageId, seckillId, productId }),
    {
      immediate: false,
      query: () => ({ stageId: stageId.value }),
      // Without page counts in use here, any page with rows promises another; an empty page ends
      // the list.
      read: ({ list }) => ({ rows: list ?? [], hasMore: !!list?.length }),
    },
  )
  // Does nothing until a stage is known.
  const getActivityGoods = async () => void (stageId.value && (await goods.reload({ keep: true })))

  function changeList(id: Id) {
    stageId.value = String(id)
    page.scrollTo(0, true)
    void goods.reload()
  }

  async function loadStages() {
    // Has to succeed before the stages are requested. Code 255 from either request ends as an
    // empty list of stages.
    await accepted(seckillGetSeckillLabel({ seckillId }))
    return dataOf(seckillGetSeckillStage({ seckillId, stageId: entry }), null)
  }
  const stages = useLoad(async () => (await loadStages().catch(noneIfMissing))?.list ?? [], {
    immediate: false,
    onLoad(all) {
      // A link with a stage but no product opens the running stage.
      const first = firstStage(all, productId && entry)
      // Clearing the id keeps `getActivityGoods` from asking for a stage that isn't offered.
      if (!first) stageId.value = ''
      else if (String(first.stageId) !== stageId.value) changeList(first.stageId)
    },
  })

  const head = useLoad(
    async () => {
      const data = await dataOf(seckillBanner({ seckillId }), null).catch(noneIfMissing)
      return { name: data?.seckillName, slides: bannerEntries(data?.banner) }
    },
    { immediate: false, report: reportFailure },
  )
  const isOpen = useSeckillSwitch(() => void Promise.all([stages.reload(), head.reload()]))
  // A Windows line end, \r\n, becomes one <br>, not two.
  const rule = useLoad(async () => (await setting('seckill_user_activity_rule'))?.replace(/\r?\n/g, '<br>'), {
    report: sayNothing,
  })

  page.on('show', () => {
    page.scrollTo(0)
    void getActivityGoods()
  })
  return { isOpen, rule, head, stages, stageId, goods, changeList, getActivityGoods }
}
