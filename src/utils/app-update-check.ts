import { device } from '@/platform/device'
import { canInstall, downloadPackage, installPackage, InstallFailure } from '@/platform/installer'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'

export interface UpdateOffer {
  version: string
  versionCode: string
  version_url: string
  versionCode_url: string
  /** Address of the file to install. `checkUpdate()` fills it in. */
  now_url: string
  /** 1: a hot update is installed without asking. */
  silent: 0 | 1
  /** 1: the user may not skip the update. */
  force: 0 | 1
  net_check?: number
  note: string
  terminal_type: 'user' | 'seller'
}

type Version = string | number | null | undefined

/** Compares up to four parts of two versions. A part with more digits counts as newer, so 1.05 is newer than 1.5. */
export function isNewer(current: Version, offered: Version): boolean {
  const [a, b] = [current, offered].map((text) => String(text ?? ''))
  if (!a || !b) return false
  const [ours, theirs] = [a, b].map((text) => text.split('.').slice(0, 4))
  for (let i = 0; i < Math.min(ours.length, theirs.length); i++) {
    const change = parseInt(theirs[i]) - parseInt(ours[i])
    if (change > 0 || theirs[i].length > ours[i].length) return true
    if (change < 0) return false
  }
  return theirs.length > ours.length && b.startsWith(a)
}

/** Returns the version of the last hot update, or of the installed package if that is newer. */
export function installedVersion(): { version: string; versionCode: string } {
  const { version, versionCode } = device
  const hot = storage.get<{ version: string; versionCode: string }>('appVersion')
  const isOvertaken =
    isNewer(hot?.version, version) || (String(hot?.version) === version && isNewer(hot?.versionCode, versionCode))
  return hot?.version && hot.versionCode && !isOvertaken ? hot : { version, versionCode }
}

async function installSilently(url: string) {
  const offered = await downloadPackage(url).catch(() => null)
  if (!offered) return
  try {
    const { version, versionCode } = await installPackage(offered, installedVersion())
    storage.set('appVersion', { version, versionCode })
    device.restart()
  } catch (error) {
    const { code, message } = error as InstallFailure
    toast(`安装更新文件失败[${code}]：${message}`)
  }
}

const answer = (msg = '') => ({ data: { msg } })

let current: UpdateOffer | undefined

/** Returns the offer that the last check found. The update page shows only this one, since a link could be forged. */
export const currentOffer = () => current

/**
 * Opens the update page if the offer is newer than the installed version. The promise then never settles, so that the
 * calling page shows nothing on top of it.
 */
export async function checkUpdate(offer: UpdateOffer, manual: 0 | 1 = 0): Promise<{ data: { msg: string } }> {
  if (!canInstall()) return answer()
  const { version, versionCode } = installedVersion()
  const found = { ...offer }
  if (isNewer(version, offer.version)) {
    found.force = 0
    found.now_url = offer.version_url
  } else if (String(version) === String(offer.version) && isNewer(versionCode, offer.versionCode)) {
    found.now_url = offer.versionCode_url
  } else return answer()

  if (found.silent === 1 && found.now_url.endsWith('.wgt')) {
    if (manual) return answer('已是最新版本')
    void installSilently(found.now_url)
    return answer()
  }
  if (!manual && !found.force && storage.get('update_ignore') === found.version) return answer()
  current = found
  router.navigate({
    path: '/user_middle/public/appUpdate',
    query: { updata_info: encodeURIComponent(JSON.stringify(found)) },
  })
  return new Promise(() => {})
}

/** Makes an offer from the backend's five settings about the newest version. */
export const updateOf = ([versionCode, versionCode_url, note, version, version_url]: (
  string | null
)[]): UpdateOffer => ({
  version: version ?? '',
  versionCode: versionCode ?? '',
  now_url: '',
  version_url: version_url ?? '',
  versionCode_url: versionCode_url ?? '',
  silent: 0,
  force: 1,
  net_check: 1,
  note: note ?? '',
  terminal_type: 'user',
})
