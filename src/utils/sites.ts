import { appSettings } from '@/config/settings'

/** Hosts and ids by which the app recognises links in decorations. */
export const sites = {
  own: [hostOf(appSettings.apiUrl), ...appSettings.webHosts],
  campusHome: appSettings.campusHomeHosts,
  campus: appSettings.campusHosts,
  fishTrade: appSettings.fishTradeHost,
  miniAppId: appSettings.miniAppId,
}

export function hostOf(address: string) {
  try {
    return new URL(address).host
  } catch {
    return ''
  }
}
