import { openApp } from '@/platform/browser'
import { device } from '@/platform/device'
import { actionSheet, modal } from '@/platform/ui'

type Degrees = number | string

const OPENING_MS = 2000

/** Returns the addresses that open a place in the two map apps. Only the name is free text and needs encoding. */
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

/** Whether the map app has opened. The system does not say so, but without the map app this app stays in front. */
const hasLeft = () =>
  new Promise<boolean>((resolve) => {
    document.addEventListener('visibilitychange', () => resolve(true), { once: true })
    setTimeout(() => resolve(!document.hasFocus()), OPENING_MS)
  })

/** Lets the user choose a map app and opens the place in it. */
export async function toMapAPP(latitude: Degrees, longitude: Degrees, name: string) {
  const chosen = await actionSheet(['高德地图', '百度地图'], { title: '选择地图应用' })
  if (chosen < 0) return
  openApp(mapAddresses(latitude, longitude, name, device.platform === 'android')[chosen])
  if (!(await hasLeft())) await modal({ content: '本机未安装指定的地图应用', showCancel: false })
}
