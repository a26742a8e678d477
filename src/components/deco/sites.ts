// Hosts and ids that decoration links are compared with; texts of several are joined by ",".
import { globalData } from '@/utils/globalData'

const env = import.meta.env
const list = (text = '') => text.split(',').filter(Boolean)

export const sites = {
  /** Their addresses are pages of this app. */
  own: [hostOf(globalData.apiUrl), ...list(env.VITE_WEB_HOSTS)],
  /** The campus sibling app's web sites: those it shows as its home, the live one first, and all others. */
  campusHome: list(env.VITE_CAMPUS_HOME_HOSTS),
  campus: list(env.VITE_CAMPUS_HOSTS),
  fishTrade: env.VITE_FISH_TRADE_HOST || '',
  /** The platform's own WeChat mini program. */
  miniAppId: env.VITE_MINI_APP_ID || '',
}

export function hostOf(address: string) {
  try {
    return new URL(address).host
  } catch {
    return ''
  }
}
