import { hasInstalledFiles } from '@/platform/installer'
import { retryErrors } from '@/platform/retryErrors'
import { modal } from '@/platform/ui'
import { touchedAt } from '@/utils/taps'

/** Returns the address of a page's main script, which is different in each release. */
const entryOf = (page: Document) => page.querySelector('script[type=module]')!.getAttribute('src')!

/** Whether the server has deleted this release's files. Rejects if no response comes, as that proves nothing. */
async function isGivenUp() {
  const { status, headers } = await fetch(entryOf(document), { method: 'HEAD', cache: 'no-store' })
  return status < 500 && !headers.get('content-type')?.includes('javascript')
}

/** Whether a reload would load another release. If not, a reload would only lose the user's input. */
async function isFollowed() {
  // Use the open page's address, not that of `index.html`, which the service worker answers from its cache.
  const answer = await fetch(location.href, { cache: 'no-cache' })
  return entryOf(new DOMParser().parseFromString(await answer.text(), 'text/html')) !== entryOf(document)
}

/** Returns the worker of the next release once all its files are on the phone, or null. */
async function nextVersion(registration: ServiceWorkerRegistration) {
  await registration.update()
  const next = registration.installing
  if (next) await new Promise((installed) => next.addEventListener('statechange', installed, { once: true }))
  return registration.waiting
}

/** Deletes the stored release. A phone without space for the next release would otherwise always start the old one. */
async function dropFiles(registration: ServiceWorkerRegistration) {
  await registration.unregister()
  for (const name of await caches.keys()) await caches.delete(name)
}

/** Number of attempts to install a release. A weak network may lose a file; a full phone fails each time. */
const MAX_TRIES = 3

/** Time at which the user refused to restart the app (0: never). After that, only a new tap may ask again. */
let stayedAt = 0

/**
 * Stores a deployed release on the phone. A new release waits until the app is closed, or until a page needs a file
 * that the server has deleted. Then the app reloads, so that it never mixes files of two releases.
 */
export async function registerServiceWorker() {
  const { serviceWorker } = navigator
  const isInstalled = hasInstalledFiles()
  // An earlier release may have left its service worker. It answers every reload, so it needs updates, too.
  const isWanted = !isInstalled && (import.meta.env.VITE_DEPLOYED === 'true' || serviceWorker?.controller)
  const workers = isWanted ? serviceWorker : undefined
  const registered = workers?.register(`${import.meta.env.BASE_URL}sw.js`)

  async function follow() {
    if (!(await isGivenUp())) return
    let next: ServiceWorker | null | undefined
    for (let tries = 0; registered && !next && tries < MAX_TRIES; tries++)
      next = await registered.then(nextVersion).catch(() => null)
    if (!next && !(await isFollowed())) return
    const mayHoldWork = !!document.querySelector('form, input, textarea')
    const content = '新版本已经准备好，是否重启应用？没有保存的内容需要重新填写。'
    if (mayHoldWork && !(await modal({ title: '更新提示', content }))) return void (stayedAt = performance.now())
    if (!next) await registered?.then(dropFiles).catch(() => {})
    // There is no new worker, or another tab has already activated it.
    if (next?.state !== 'installed') return location.reload()
    workers!.addEventListener('controllerchange', () => location.reload())
    next.postMessage({ type: 'SKIP_WAITING' })
  }

  let following: Promise<void> | undefined
  addEventListener('vite:preloadError', async ({ payload }) => {
    // Let the code that needed the file handle the error first: that code may add the error to `retryErrors`.
    await new Promise((heard) => setTimeout(heard))
    if (stayedAt && (touchedAt() < stayedAt || retryErrors.has(payload))) return
    following ??= follow()
      .catch(() => {})
      .finally(() => (following = undefined))
  })
  await registered
  // A service worker of an earlier release would hide the files that the native shell installs.
  if (isInstalled) await (await serviceWorker?.getRegistration())?.unregister()
}
