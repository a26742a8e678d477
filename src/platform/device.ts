import { version } from '../../package.json'
import { service } from './shell'

interface Device {
  /** "android", "ios", "harmonyos" or another system's name. */
  platform: string
  system: string
  model: string
  /** Manufacturer in any letter case, such as "oppo". Empty if the browser does not show it. */
  brand: string
  statusBarHeight: number
  isIos: boolean
  /** Resolves to "none" without a connection. */
  networkType(): Promise<string>
  /** Version of the installed app, or of the update that replaced its files. */
  version: string
  versionCode: string
  quit(): void
  restart(): void
  /** Hides the splash screen that the system shows at the start. */
  closeSplash(): void
}

function readUserAgent(agent: string, touchPoints = 0) {
  const ios = /iPhone|iPad|iPod/.exec(agent)?.[0]
  if (ios)
    return {
      platform: 'ios',
      system: `iOS ${/OS (\d+(?:_\d+)*)/.exec(agent)?.[1].replaceAll('_', '.') ?? ''}`.trim(),
      model: ios,
    }
  if (/Macintosh/.test(agent) && touchPoints > 1) return { platform: 'ios', system: 'iOS', model: 'iPad' }
  // HarmonyOS up to version 4 runs Android apps and names both systems.
  const android = /Android ?([\d.]*);? ?(?:HarmonyOS; ?)?([^;)]*)/.exec(agent)
  if (android)
    return {
      platform: 'android',
      system: `Android ${android[1]}`.trim(),
      model: android[2].replace(/ Build.*/, '').trim(),
    }
  if (/HarmonyOS|OpenHarmony/i.test(agent)) return { platform: 'harmonyos', system: 'HarmonyOS', model: '' }
  const name = /Windows|Macintosh|Linux/.exec(agent)?.[0] ?? 'web'
  return { platform: name.toLowerCase(), system: name, model: '' }
}

/** Signs of a manufacturer in the user agent: its own browser, or the code of a phone model. */
const BRANDS = Object.entries({
  apple: /iPhone|iPad|iPod/,
  oppo: /OPPO|HeyTap|; (CPH\d{4}|P[A-Z]{2}[MT]\d0|P[G-L][A-Z]1\d0)\b/i,
  vivo: /vivo|; V\d{4}[A-Z]{0,2}\b/,
  honor: /HONOR/i,
  huawei: /HUAWEI|HarmonyOS/i,
  xiaomi: /XiaoMi|Redmi|; MI /i,
  samsung: /; (SAMSUNG|SM-)/,
})

const readBrand = (agent: string) => BRANDS.find(([, sign]) => sign.test(agent))?.[0] ?? ''

/** Cached, because measuring forces a layout. Reset when the phone is turned. */
let statusBarPixels: number | undefined
addEventListener('resize', () => (statusBarPixels = undefined))

function measureStatusBar() {
  const probe = document.createElement('div')
  probe.style.paddingTop = 'env(safe-area-inset-top)'
  document.documentElement.append(probe)
  const pixels = parseFloat(getComputedStyle(probe).paddingTop) || 0
  probe.remove()
  return pixels
}

const read = readUserAgent(navigator.userAgent, navigator.maxTouchPoints)

export const device = service<Device>('device', {
  ...read,
  brand: readBrand(navigator.userAgent),
  isIos: read.platform === 'ios',
  get statusBarHeight() {
    return (statusBarPixels ??= measureStatusBar())
  },
  version,
  versionCode: version,
  async networkType() {
    if (!navigator.onLine) return 'none'
    return (navigator as { connection?: { type?: string } }).connection?.type ?? 'unknown'
  },
  quit: () => window.close(),
  restart: () => location.reload(),
  closeSplash() {},
})
