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

/** Runs as soon as the visitor has agreed. */
export function afterConsent(run: () => void) {
  if (hasConsent()) return run()
  const end = router.afterMove(() => {
    if (!hasConsent()) return
    end()
    run()
  })
}

/** From the entry page on to the guide or the home tab; false while the visitor has yet to consent. */
export function passEntry(): boolean {
  if (!hasConsent()) return false
  if (hasSeenGuide()) router.switchTab(HOME)
  else router.relaunch(GUIDE)
  return true
}

/** False without a connection, after telling so. */
export async function checkNetwork(): Promise<boolean> {
  if ((await device.networkType()) !== 'none') return true
  void modal({ title: '温馨提示', content: '当前无网络，请先允许网络授权！', showCancel: false })
  return false
}

const WANTED = 'wantedPage'
const VISITED = 'visited'

/** Whether consent or guide still lie before the home tab. */
export const isNewVisitor = () => !hasConsent() || !(hasSeenGuide() || storage.get(VISITED))

/** A new visitor's shared link waits, also over a reload, until the home tab has opened. */
export const keepWanted = ({ path, query }: Place) => tabStorage.set(WANTED, JSON.stringify({ path, query }))

export function openWantedAfterHome() {
  const end = router.afterMove(({ path }) => {
    if (path !== HOME) return
    end()
    storage.set(VISITED, true)
    const wanted: Place | null = JSON.parse(tabStorage.get(WANTED) ?? 'null')
    tabStorage.set(WANTED, 'null')
    if (!wanted || router.navigate(wanted)) return
    // A tab page reads its query only when it is opened anew.
    if (Object.keys(wanted.query).length) router.relaunch(wanted)
    else router.switchTab(wanted)
  })
}
