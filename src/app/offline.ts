/**
 * Deployed builds keep their files on the phone. A new version waits there until the app was closed, or until a
 * page asks for a file that only the old version had; then the app reloads, so that it never runs files of both.
 */
export async function keepFiles() {
  const workers = navigator.serviceWorker
  if (import.meta.env.VITE_DEPLOYED !== 'true' || !workers) return
  let isMissing = false
  let isReplaced = false
  let current = workers.controller
  workers.addEventListener('controllerchange', () => {
    isReplaced = !!current
    current = workers.controller
    if (isMissing) location.reload()
  })

  const registration = await workers.register(`${import.meta.env.BASE_URL}sw.js`)
  addEventListener('vite:preloadError', async () => {
    // Another window has let the new version in.
    if (isReplaced) return location.reload()
    await registration.update().catch(() => {})
    const next = registration.installing
    if (next) await new Promise((installed) => next.addEventListener('statechange', installed, { once: true }))
    isMissing = !!registration.waiting
    registration.waiting?.postMessage({ type: 'SKIP_WAITING' })
  })
}
