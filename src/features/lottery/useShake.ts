/*
 * Listens for motion once the counts are loaded and allow a draw, and turns a recognized shake
 * into a vibration, a two-second pause and a draw request. The cycle's stage keeps further shakes
 * out until the board is free again. The result is held in `pendingResult` from the answer until
 * the popup is closed, when its prize is added.
 */
import { onScopeDispose, ref, watch } from 'vue'
import type { LotResult } from '@/api/promotion/front/draw'
import { motion, type MotionSample } from '@/platform/motion'
import { usePage } from '@/platform/page'
import { LoginExpired, reportFailure } from '@/utils/request'
import { shakeTest } from './rules'
import type { DrawCycle } from './useDrawCycle'

const SHAKING_MS = 2000

/** Draws when the phone is shaken. A draw counts at once, but won points are added only when the popup is closed. */
export function useShake(cycle: DrawCycle) {
  const page = usePage()
  const isShake = shakeTest()
  const hasSamples = ref(false)
  let pendingResult: LotResult | undefined
  let stop: (() => void) | undefined
  let wasHidden = false

  // An expired login is left to `sendDraw`, which reports it and frees the board. Other failures
  // are reported here, and the stage stays 'ended' until `revive` frees it.
  function onRefusal(failure: unknown) {
    if (failure instanceof LoginExpired) return false
    reportFailure(failure)
    cycle.stage = 'ended'
    return true
  }

  async function draw() {
    pendingResult = await page.wait(cycle.sendDraw({ onRefusal }))
    if (!pendingResult) return
    cycle.deductDraw()
    cycle.open(pendingResult)
  }

  function hear(sample: MotionSample) {
    hasSamples.value = true
    if (cycle.stage !== 'free' || !cycle.isRunning || !isShake(sample, Date.now())) return
    // Set before the pause, not when the request starts, so that samples arriving meanwhile cannot
    // start a second draw.
    cycle.stage = 'running'
    motion.vibrateLong()
    page.timeout(draw, SHAKING_MS)
  }

  // `??=` keeps a single listener when this is called repeatedly.
  const listen = () => void (stop ??= motion.listen(hear))
  function rest() {
    stop?.()
    stop = undefined
    wasHidden = true
  }

  // Covers the first start only. Once the page has been hidden, the `show` handler takes over.
  watch(
    () => cycle.isCounted,
    (isCounted) => isCounted && !wasHidden && page.isTop && cycle.countsAllow() && listen(),
    { immediate: true },
  )
  page.on('show', () => void (wasHidden && listen()))
  page.on('hide', rest)
  onScopeDispose(rest)

  cycle.onRevive(() => {
    if (pendingResult) cycle.addPrize(pendingResult)
    // Cleared so that closing a later popup, such as the rules, does not add the same prize twice.
    pendingResult = undefined
  })

  return { hasSamples }
}
