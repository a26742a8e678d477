import { hasInstalledFiles } from '@/platform/installer'
import { repeated } from '@/platform/repeated'
import { modal } from '@/platform/ui'
import { touchedAt } from '@/utils/taps'

/** The script that a start page begins with: each release has its own. */
const entryOf = (page: Document) => page.querySelector('script[type=module]')!.getAttribute('src')!

/** Whether the server no longer has the files of this release. Without an answer nobody knows: one was only lost. */
async function isGivenUp() {
  const { status, headers } = await fetch(entryOf(document), { method: 'HEAD', cache: 'no-store' })
  return status < 500 && !headers.get('content-type')?.includes('javascript')
}

/** Whether a reload would bring another release: else it only costs what the pages hold. */
async function isFollowed() {
  // What the reload will ask for. The phone's worker answers the start page's own address, but no page's.
  const answer = await fetch(location.href, { cache: 'no-cache' })
  return entryOf(new DOMParser().parseFromString(await answer.text(), 'text/html')) !== entryOf(document)
}

/** The next version, once all its files are on the phone. */
async function nextVersion(registration: ServiceWorkerRegistration) {
  await registration.update()
  const next = registration.installing
  if (next) await new Promise((installed) => next.addEventListener('statechange', installed, { once: true }))
  return registration.waiting
}

/** What a phone without room for the next version still holds of this one would come again at every start. */
async function dropFiles(registration: ServiceWorkerRegistration) {
  await registration.unregister()
  for (const name of await caches.keys()) await caches.delete(name)
}

/** A weak line loses one of its many files now and then. Without room for them it fails each time. */
const MOST_TRIES = 3

/** When the user has chosen to stay with this version. What loads by itself does not ask him again, but his next tap. */
let stayedAt = 0

/**
 * Deployed builds keep their files on the phone. A new version waits there until the app was closed, or until a
 * page needs a file that the server has given up; then the app reloads, so that it never runs files of both.
 */
export async function registerServiceWorker() {
  const { serviceWorker } = navigator
  const isInstalled = hasInstalledFiles()
  // The worker that a former release has left answers each reload: it needs the next version, too.
  const isWanted = !isInstalled && (import.meta.env.VITE_DEPLOYED === 'true' || serviceWorker?.controller)
  const workers = isWanted ? serviceWorker : undefined
  const registered = workers?.register(`${import.meta.env.BASE_URL}sw.js`)

  async function follow() {
    if (!(await isGivenUp())) return
    let next: ServiceWorker | null | undefined
    for (let tries = 0; registered && !next && tries < MOST_TRIES; tries++)
      next = await registered.then(nextVersion).catch(() => null)
    if (!next && !(await isFollowed())) return
    const mayHoldWork = !!document.querySelector('form, input, textarea')
    const content = '新版本已经准备好，是否重启应用？没有保存的内容需要重新填写。'
    if (mayHoldWork && !(await modal({ title: '更新提示', content }))) return void (stayedAt = performance.now())
    if (!next) await registered?.then(dropFiles).catch(() => {})
    // Another window may have let it in meanwhile.
    if (next?.state !== 'installed') return location.reload()
    workers!.addEventListener('controllerchange', () => location.reload())
    next.postMessage({ type: 'SKIP_WAITING' })
  }

  let following: Promise<void> | undefined
  addEventListener('vite:preloadError', async ({ payload }) => {
    // Whoever wanted the file hears of it first.
    await new Promise((heard) => setTimeout(heard))
    if (stayedAt && (touchedAt() < stayedAt || repeated.has(payload))) return
    following ??= follow()
      .catch(() => {})
      .finally(() => (following = undefined))
  })
  await registered
  // One from a former release would hide what the shell installs.
  if (isInstalled) await (await serviceWorker?.getRegistration())?.unregister()
}
