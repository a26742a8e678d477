/** Runs a function when the phone is idle, so that it delays neither taps nor drawing. */
export function whenIdle(run: () => void, latestMs = 1000) {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(run, { timeout: latestMs })
  else setTimeout(run, 20)
}
