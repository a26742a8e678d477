import { show } from './parts/screen'
import { offer } from './parts/shell'

const DEEP_LINK = 'brenlowapp://vote_detail?vote_url='

/** The campus sibling app shows the address that its deep link carried. */
offer('browser', {
  openApp: (url: string) =>
    url.startsWith(DEEP_LINK) ? void show('Brenlow', { vote_url: url.slice(DEEP_LINK.length) }) : location.assign(url),
})
