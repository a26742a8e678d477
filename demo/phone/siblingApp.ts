import { show } from './parts/screen'
import { offer } from './parts/shell'

const DEEP_LINK = 'brenlowapp://vote_detail?vote_url='

/** Simulates the campus app: shows the address in its deep link. Other links open as usual. */
offer('browser', {
  openApp: (url: string) =>
    url.startsWith(DEEP_LINK) ? void show('Brenlow', { vote_url: url.slice(DEEP_LINK.length) }) : location.assign(url),
})
