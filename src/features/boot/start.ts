import { isSellerPage } from '@/config/pages'
import { device } from '@/platform/device'
import { consent } from '@/platform/launch'
import { router, type Place } from '@/platform/page'
import { storage } from '@/platform/storage'
import { tabStorage } from '@/platform/tabStorage'
import { modal } from '@/platform/ui'

export const HOME = '/pages/index/index'
export const ENTRY = '/pages/iosPrivacy/iosPrivacy'
export const GUIDE = '/pages/index/guidePage'
export const NO_NETWORK = '/pages/no-network/index'

export const hasConsent = () => storage.get('osAgree') === 1 || consent.asked

export const hasSeenGuide = () => !!storage.get('appGuide')

/** Calls `run` as soon as the user has agreed to the terms. */
export function afterConsent(run: () => void) {
  if (hasConsent()) return run()
  const end = router.afterMove(() => {
    if (!hasConsent()) return
    end()
    run()
  })
}

/** Leaves the entry page for the guide or the home tab. Returns false if the user has not agreed to the terms yet. */
export function passEntry(): boolean {
  if (!hasConsent()) return false
  if (hasSeenGuide()) router.switchTab(HOME)
  else router.relaunch(GUIDE)
  return true
}

/** Whether the phone has a network connection. If not, a dialog says so. */
export async function checkNetwork(): Promise<boolean> {
  if ((await device.networkType()) !== 'none') return true
  void modal({ title: '温馨提示', content: '当前无网络，请先允许网络授权！', showCancel: false })
  return false
}

const WANTED = 'wantedPage'
const VISITED = 'visited'

/** Whether the user must still agree to the terms or see the guide before the home tab opens. */
export const isNewVisitor = () => !hasConsent() || !(hasSeenGuide() || storage.get(VISITED))

/** Stores the page of a shared link until a new user has reached the home tab. It survives a reload. */
export const keepWanted = ({ path, query }: Place) => tabStorage.set(WANTED, JSON.stringify({ path, query }))

/** Opens the stored page once the user has reached the home tab. `openSellerPage` changes to the seller's side for it. */
export function openWantedAfterHome(openSellerPage: () => void) {
  const end = router.afterMove(({ path }) => {
    if (path !== HOME) return
    end()
    storage.set(VISITED, true)
    const wanted: Place | null = JSON.parse(tabStorage.get(WANTED) ?? 'null')
    tabStorage.set(WANTED, 'null')
    if (!wanted) return
    if (isSellerPage(wanted.path)) {
      // Closes the home tab, because on the seller's side its requests would go to the wrong backend.
      router.relaunch(wanted)
      return openSellerPage()
    }
    if (router.navigate(wanted)) return
    // A tab page that is already open ignores a new query, so it has to be opened again.
    if (Object.keys(wanted.query).length) router.relaunch(wanted)
    else router.switchTab(wanted)
  })
}
