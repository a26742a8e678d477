import { hostOf, sites } from '@/utils/sites'
import { appSettings } from '@/config/settings'

/** The address if it is one of the web, else empty: any other kind could run in the app's name. */
export function webAddress(address: unknown) {
  const text = String(address)
  return /^https?:\/\//i.test(text) && hostOf(text) ? text : ''
}

/** The host's name, unless the site is one of the deployment's. */
export function foreignHost(address: string) {
  const host = hostOf(address)
  const own = [location.host, ...sites.own, hostOf(appSettings.storeApiUrl), hostOf(appSettings.myBaseUrl)]
  return own.includes(host) ? '' : host
}
