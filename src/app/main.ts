import './polyfills'
import './styles/base.css'
import { createApp } from 'vue'
import { HOME } from '@/features/boot/start'
import { device } from '@/platform/device'
import { isCaptured } from '@/platform/frame'
import { keepView, registerViews, router } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import Home from '@/routes/pages/index/index.vue'
import { pendingBankLogin } from '@/utils/bank'
import { whenIdle } from '@/utils/idle'
import { isRequestFailure } from '@/utils/request'
import App from './App.vue'
import Captured from './Captured.vue'
import { watchForeground } from './foreground'
import { installHelpers } from './helpers'
import { launch } from './launch'
import { loadIcons, regainPictures } from './lostFiles'
import { regainScripts } from './lostScripts'
import { registerServiceWorker } from './serviceWorker'
import { loadPage, loadRoutes } from './views'
// Loaded at the start to count taps: a series of quick taps may begin before a page uses this module.
import '@/utils/taps'

const WAIT_MS = 50
const BANK_MS = 5000

whenIdle(() => void loadIcons())
regainPictures()
if (!('scrollMargin' in IntersectionObserver.prototype))
  whenIdle(() => void import('./lazyPictures').then(({ watchPictures }) => watchPictures()).catch(() => {}))
regainScripts()
registerViews({}, loadPage)
// The home page belongs to the first files: most visits begin there, and other pages share most of its code.
keepView(HOME, Home)

/** Whether the error is a failed request or a cancelled action. These are expected, so they are not logged. */
const isSettled = (error: unknown) => isRequestFailure(error) || error instanceof Cancelled

// Stops iPhones from zooming into a focused field. On other phones, this would also block zooming with two fingers.
if (device.isIos) document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

addEventListener('unhandledrejection', (event) => isSettled(event.reason) && event.preventDefault())

const app = createApp(isCaptured ? Captured : App)
app.config.errorHandler = (error) => void (isSettled(error) || reportError(error))
installHelpers(app)
if (!isCaptured) launch()
// Load the first page's file already now, before the app is mounted.
const path = isCaptured ? HOME : router.current.path
if (path !== HOME) loadPage(path).catch(() => {})

function start() {
  app.mount('#app')
  watchForeground()
  // Load the route table after the home page's own requests, but before the first tap.
  setTimeout(() => whenIdle(() => loadRoutes().catch(() => {})), 500)
  // Without a service worker, the app also works, but loads its files again at every start.
  registerServiceWorker().catch((error) => console.warn('service worker:', error))
}

const startAfter = (work: Promise<unknown>, latest: number) =>
  void Promise.race([work, new Promise((late) => setTimeout(late, latest))]).then(start, start)

const bankLogin = pendingBankLogin()
// Wait for the bank's login, so that the first page is not drawn for a guest.
if (bankLogin) startAfter(bankLogin, BANK_MS)
// Wait briefly for the home page's prefetched content, so that it is drawn only once.
else if (path === HOME && window.readyAhead) startAfter(window.readyAhead, WAIT_MS)
else start()
