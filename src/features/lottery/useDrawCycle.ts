import { computed, reactive, ref, shallowRef } from 'vue'
import {
  drawDoDraw,
  drawIntegral,
  drawWinList,
  type DrawCounts,
  type LotDetail,
  type LotResult,
  type Winner,
} from '@/api/promotion/front/draw'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { modal, toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, isOutcomeUnknown, reportFailure, rowsOf, sayNothing } from '@/utils/request'
import { until } from '@/utils/until'
import { acStateOf, afterDraw, afterPrize, lackOf, RUNNING, withWinners } from './rules'

const WINNERS_MS = 6000
const POPUP_MS = 500

/** running: a draw has started. ended: the draw is over, but the board stays busy until a popup is closed. */
type Stage = 'free' | 'running' | 'ended'

/** Provides the parts of a draw that all boards share: counts, winners, checks, the request and the popup. */
export function useDrawCycle(lotDetail: LotDetail) {
  const page = usePage()
  const drawId = Number(lotDetail.drawId)
  const integralUse = Number(lotDetail.integralUse) || 0
  const acState = acStateOf(lotDetail, serverNow())
  const isRunning = acState.flag === RUNNING
  const stage = ref<Stage>('free')

  const myInt = shallowRef<DrawCounts>({})
  const counts = useLoad(() => dataOf(drawIntegral({ drawId })), {
    report: sayNothing,
    // Reload when the page is shown again: a new day may bring new draws.
    onShow: true,
    onLoad: (told) => (myInt.value = told),
  })
  /** Reloads the points and draws left, and returns whether that worked. Also waits for a reload by `onShow`. */
  async function reloadCounts() {
    await counts.reload()
    await until(() => !counts.loading)
    return !counts.failed && !page.closed
  }
  const lack = computed(() => lackOf(myInt.value, integralUse))

  const lotList = shallowRef<Winner[]>([])
  async function loadWinners() {
    const listed = await rowsOf(drawWinList({ drawId }))
    lotList.value = withWinners(lotList.value, listed)
  }
  const poll = () => page.interval(() => page.isTop && loadWinners().catch(sayNothing), WINNERS_MS)
  if (isRunning) loadWinners().then(poll, sayNothing)

  /** Whether the member has enough points and draws left. If not, a toast says what is missing. */
  function countsAllow() {
    toast(lack.value)
    return !lack.value
  }

  /**
   * Sends the draw and returns its result. With a result, the board stays busy. Without one it is free again, unless
   * `onRefusal` returns true.
   */
  async function sendDraw({ paySn, onRefusal }: { paySn?: string; onRefusal?: (failure: unknown) => boolean } = {}) {
    stage.value = 'running'
    try {
      const result = await dataOf(drawDoDraw({ drawId, paySn }))
      return page.closed ? undefined : result
    } catch (failure) {
      if (page.closed) return
      if (isOutcomeUnknown(failure)) {
        // Stay busy until the message is closed, because the phone may still be shaken.
        // Do not `await` that: the wait indicator would cover the message.
        const read = modal({ title: '提示', content: '网络不给力，抽奖结果请查看记录', showCancel: false, page })
        void Promise.all([read, reloadCounts()]).then(() => (stage.value = 'free'))
        return
      }
      if (onRefusal?.(failure)) return
      reportFailure(failure)
      stage.value = 'free'
    }
  }

  /** The popup's content: a result, or the rules if undefined. It stays while the popup fades out. */
  const shown = shallowRef<LotResult>()
  const isOpen = ref(false)
  const revivers = new Set<(hasEnded: boolean) => void>()

  function open(result?: LotResult) {
    if (result) stage.value = 'ended'
    shown.value = result
    isOpen.value = true
  }

  function revive() {
    isOpen.value = false
    const hasEnded = stage.value === 'ended'
    if (hasEnded) stage.value = 'free'
    revivers.forEach((run) => run(hasEnded))
  }

  const deductDraw = () => void (myInt.value = afterDraw(myInt.value, integralUse))
  function addPrize(result: LotResult) {
    myInt.value = afterPrize(myInt.value, result)
    // Correct the counts: those loaded during the draw may already have included it.
    void counts.reload()
  }

  return reactive({
    ...{ lotDetail, drawId, integralUse, acState, isRunning, stage, myInt, lack, lotList, shown, isOpen },
    ...{ reloadCounts, countsAllow, sendDraw, open, revive, deductDraw, addPrize },
    isCounted: computed(() => !!counts.data),
    isPossible: computed(() => isRunning && !lack.value),
    /** Whether a tap may start a draw. */
    mayDraw: () => isRunning && countsAllow() && stage.value === 'free',
    /** Calls `run` whenever the popup is closed. `hasEnded`: whether this frees the board for the next draw. */
    onRevive: (run: (hasEnded: boolean) => void) => void revivers.add(run),
    /** Updates the counts and opens the popup. The board calls it after showing the result. */
    complete(result: LotResult) {
      deductDraw()
      addPrize(result)
      page.timeout(() => open(result), POPUP_MS)
    },
  })
}

export type DrawCycle = ReturnType<typeof useDrawCycle>
