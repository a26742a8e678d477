import { openInBrowser } from '@/platform/browser'
import { device } from '@/platform/device'
import { downloadPackage, installPackage } from '@/platform/installer'
import { installedVersion } from './app-update-check'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { isOk, request } from './request'

const FIELDS = ['hot_edition', 'hot_link', 'hot_tip', 'package_edition', 'package_link']
const NAMES = ['android', 'ios'].flatMap((platform) => FIELDS.map((field) => `app_${platform}_${field}`))

const ask = (content: string) => modal({ title: '更新提示', content })

async function installHot(link: string, edition: string) {
  const offered = await downloadPackage(link)
  if (!offered) return
  await installPackage(offered, installedVersion())
  storage.set('curVersionCode', edition)
  device.restart()
}

/** Checks the backend's settings for a new version and asks in a dialog. Versions are plain numbers here. */
export async function checkUpdate() {
  const settings = await request<string[]>({
    url: 'v3/system/front/setting/getSettings',
    data: { names: NAMES.join(',') },
  })
  if (!isOk(settings) || !['android', 'ios'].includes(device.platform)) return
  const [hotEdition, hotLink, hotTip, packageEdition, packageLink] = settings.data.slice(
    device.platform === 'ios' ? 5 : 0,
  )
  const installed = Number(device.version)
  if (packageEdition && packageLink && installed < Number(packageEdition)) {
    if (await ask(hotTip)) openInBrowser(packageLink)
    return
  }
  const isOffered =
    packageEdition &&
    hotEdition &&
    hotLink &&
    installed === Number(packageEdition) &&
    Number(device.versionCode) < Number(hotEdition)
  if (!isOffered || Number(storage.get('curVersionCode')) >= Number(hotEdition)) return
  if (await ask(hotTip)) await installHot(hotLink, hotEdition).catch((error) => console.warn('更新失败', error))
}
