/*
 * Registers the pages of other sites with the demo and opens the app's web view pages on them.
 * Openings build their query from `webPageLink`, which derives the address from the current call.
 */
import { defineArea } from '../../area'
import type { Call } from '../../core'
import { memberBase, webPage, webPageLink } from './page'

/**
 * Encoding keeps the link's own `?` and `=` inside the single `url` parameter; the stored entry
 * further down holds the link unencoded.
 */
const url = (call: Call, query?: string) => `url=${encodeURIComponent(webPageLink(call, query))}`

export default defineArea({
  hooks: {
    'web-page': {
      about: 'A page of another site, which can send the app every kind of message',
      run: ({ data }) => webPage(data.lesson === '2'),
    },
    'member-base': { about: 'The site behind “我的基地”', run: memberBase },
  },
  openings: {
    '/pages/index/webview': { query: (_, call) => url(call) },
    '/pages/index/skip_to': { query: (_, call) => url(call, '?qelTitle=种植课堂') },
    '/pages/index/webviewLcg': {
      query: (_, call) => url(call),
      // The page that links to `webviewLcg` stores this entry.
      stored: (_, call) => ({ 'handedOver:/pages/index/webviewLcg': { url: webPageLink(call) } }),
    },
  },
})
