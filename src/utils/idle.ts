/** Runs when the phone has nothing more urgent to do, such as to answer a tap or to draw what has just arrived. */
export function whenIdle(run: () => void, latestMs = 1000) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: latestMs })
  else setTimeout(run, 20)
}
