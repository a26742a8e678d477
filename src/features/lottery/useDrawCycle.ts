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

/** running: from the request until the popup opens. ended: only the closing of a popup frees the board. */
type Stage = 'free' | 'running' | 'ended'

/** What all five kinds share: counts, winners, checks, the request, the bookkeeping and the popup. */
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
    // A new day may bring new draws.
    onShow: true,
    onLoad: (told) => (myInt.value = told),
  })
  /** Answers whether they came. A "show" meanwhile asks anew, and only the newest count. */
  async function askCounts() {
    await counts.reload()
    await until(() => !counts.loading)
    return !counts.failed && !page.closed
  }
  const lack = computed(() => lackOf(myInt.value, integralUse))

  const lotList = shallowRef<Winner[]>([])
  async function askWinners() {
    const listed = await rowsOf(drawWinList({ drawId }))
    lotList.value = withWinners(lotList.value, listed)
  }
  const poll = () => page.interval(() => page.isTop && askWinners().catch(sayNothing), WINNERS_MS)
  if (isRunning) askWinners().then(poll, sayNothing)

  /** Says what the counts lack. */
  function countsAllow() {
    toast(lack.value)
    return !lack.value
  }

  /**
   * The server's result; the board stays busy with it. Without one the board is free again, unless `onRefusal` answers
   * that it has taken over.
   */
  async function ask({ paySn, onRefusal }: { paySn?: string; onRefusal?: (failure: unknown) => boolean } = {}) {
    stage.value = 'running'
    try {
      const result = await dataOf(drawDoDraw({ drawId, paySn }))
      return page.closed ? undefined : result
    } catch (failure) {
      if (page.closed) return
      if (isOutcomeUnknown(failure)) {
        // A phone that is still being shaken must not draw again. Nobody waits for this: a wait would lie on the question.
        const read = modal({ title: '提示', content: '网络不给力，抽奖结果请查看记录', showCancel: false, page })
        void Promise.all([read, askCounts()]).then(() => (stage.value = 'free'))
        return
      }
      if (onRefusal?.(failure)) return
      reportFailure(failure)
      stage.value = 'free'
    }
  }

  /** What the popup shows: a result, else the rules. It stays while the popup fades. */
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

  const bookDraw = () => void (myInt.value = afterDraw(myInt.value, integralUse))
  function bookPrize(result: LotResult) {
    myInt.value = afterPrize(myInt.value, result)
    // Counts that came during the draw may have held it already.
    void counts.reload()
  }

  return reactive({
    ...{ lotDetail, drawId, integralUse, acState, isRunning, stage, myInt, lack, lotList, shown, isOpen },
    ...{ askCounts, countsAllow, ask, open, revive, bookDraw, bookPrize },
    isCounted: computed(() => !!counts.data),
    isPossible: computed(() => isRunning && !lack.value),
    /** The checks of a tap. */
    mayDraw: () => isRunning && countsAllow() && stage.value === 'free',
    /** Hears every closing of the popup, and whether it has ended a draw. */
    onRevive: (run: (hasEnded: boolean) => void) => void revivers.add(run),
    /** The board has shown the result. */
    complete(result: LotResult) {
      bookDraw()
      bookPrize(result)
      page.timeout(() => open(result), POPUP_MS)
    },
  })
}

export type DrawCycle = ReturnType<typeof useDrawCycle>
