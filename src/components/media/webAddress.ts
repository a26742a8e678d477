import { hostOf, sites } from '@/utils/sites'
import { appSettings } from '@/config/settings'

/** Returns the address if it is http or https, else ''. Others, such as `javascript:`, could run code in the app. */
export function webAddress(address: unknown) {
  const text = String(address)
  return /^https?:\/\//i.test(text) && hostOf(text) ? text : ''
}

/** Returns the address's host name, or '' for the deployment's own sites. */
export function foreignHost(address: string) {
  const host = hostOf(address)
  const own = [location.host, ...sites.own, hostOf(appSettings.storeApiUrl), hostOf(appSettings.myBaseUrl)]
  return own.includes(host) ? '' : host
}
