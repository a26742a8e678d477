import { openApp } from '@/platform/browser'
import { device } from '@/platform/device'
import { actionSheet, modal } from '@/platform/ui'

type Degrees = number | string

const OPENING_MS = 2000

/** Addresses of the map apps; only the name is free text, so it alone is encoded. */
export function mapAddresses(latitude: Degrees, longitude: Degrees, name: string, isAndroid: boolean) {
  const title = encodeURIComponent(name)
  const view = `poiname=${title}&lat=${latitude}&lon=${longitude}&dev=0`
  const marker = `baidumap://map/marker?location=${latitude},${longitude}&title=${title}`
  return isAndroid
    ? [
        `androidamap://viewMap?sourceApplication=appname&${view}`,
        `${marker}&coord_type=gcj02&src=andr.baidu.openAPIdemo`,
      ]
    : [
        `iosamap://viewMap?sourceApplication=applicationName&${view}`,
        `${marker}&content=${title}&src=ios.baidu.openAPIdemo&coord_type=gcj02`,
      ]
}

/** The system does not say whether it has the app: then this one stays in front. */
const hasLeft = () =>
  new Promise<boolean>((resolve) => {
    document.addEventListener('visibilitychange', () => resolve(true), { once: true })
    setTimeout(() => resolve(!document.hasFocus()), OPENING_MS)
  })

/** Lets the buyer choose the map app that leads him there. */
export async function toMapAPP(latitude: Degrees, longitude: Degrees, name: string) {
  const chosen = await actionSheet(['高德地图', '百度地图'], { title: '选择地图应用' })
  if (chosen < 0) return
  openApp(mapAddresses(latitude, longitude, name, device.platform === 'android')[chosen])
  if (!(await hasLeft())) await modal({ content: '本机未安装指定的地图应用', showCancel: false })
}
