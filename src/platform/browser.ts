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

/** Opens a web address in the browser. Returns false for other schemes, because shops may enter any address. */
export function openInBrowser(url: string) {
  const allowed = ['http:', 'https:'].includes(schemeOf(url))
  if (allowed) browser.openInBrowser(url)
  return allowed
}

/** Opens another app by its own scheme, such as a map. Returns false if the scheme is not allowed. */
export function openApp(url: string) {
  const scheme = schemeOf(url)
  const allowed = !!scheme && !OWN_SCHEMES.includes(scheme)
  if (allowed) browser.openApp(url)
  return allowed
}
