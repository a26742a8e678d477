import { service } from './shell'

interface Browser {
  openInBrowser(url: string): void
  openApp(url: string): void
}

const OWN_SCHEMES = ['javascript:', 'data:', 'blob:', 'file:', 'about:', 'vbscript:']

function schemeOf(url: string) {
  try {
    return new URL(url).protocol
  } catch {
    return ''
  }
}

const browser = service<Browser>('browser', {
  openInBrowser: (url) => void window.open(url, '_blank', 'noopener'),
  openApp: (url) => location.assign(url),
})

/** Addresses come from the backend and from shops; only web addresses leave the app. Answers whether it opened. */
export function openInBrowser(url: string) {
  const allowed = ['http:', 'https:'].includes(schemeOf(url))
  if (allowed) browser.openInBrowser(url)
  return allowed
}

/** Opens another app by its own address, such as a map. */
export function openApp(url: string) {
  const scheme = schemeOf(url)
  const allowed = !!scheme && !OWN_SCHEMES.includes(scheme)
  if (allowed) browser.openApp(url)
  return allowed
}
