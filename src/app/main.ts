import './polyfills'
import './styles/base.css'
import { createApp } from 'vue'
import { HOME } from '@/features/boot/start'
import { device } from '@/platform/device'
import { isCaptured } from '@/platform/frame'
import { keepView, registerViews, router } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import Home from '@/routes/pages/index/index.vue'
import { afterBankLogin } from '@/utils/bank'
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
// Counts taps from the start: a series may begin on a page that has no button of ours.
import '@/utils/taps'

const WAIT_MS = 50
const BANK_MS = 5000

whenIdle(() => void loadIcons())
regainPictures()
regainScripts()
registerViews({}, loadPage)
// Nearly every visit begins on the home tab, and every other page needs most of its code.
keepView(HOME, Home)

/** A page may leave alone what the request layer or the phone has already dealt with. */
const isSettled = (error: unknown) => isRequestFailure(error) || error instanceof Cancelled

// An iPhone zooms into a field of small letters and stays there. Two fingers still zoom; on other phones they would not.
if (device.isIos) document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'

addEventListener('unhandledrejection', (event) => isSettled(event.reason) && event.preventDefault())

const app = createApp(isCaptured ? Captured : App)
app.config.errorHandler = (error) => void (isSettled(error) || reportError(error))
installHelpers(app)
if (!isCaptured) launch()
// The first page is on its way while the app is put together.
const path = isCaptured ? HOME : router.current.path
if (path !== HOME) loadPage(path).catch(() => {})

function start() {
  app.mount('#app')
  watchForeground()
  // After the home tab's own work, and before the first tap.
  setTimeout(() => whenIdle(() => loadRoutes().catch(() => {})), 500)
  // Without it the app works as before; it only has to load its files again.
  registerServiceWorker().catch((error) => console.warn('service worker:', error))
}

const startAfter = (work: Promise<unknown>, latest: number) =>
  void Promise.race([work, new Promise((late) => setTimeout(late, latest))]).then(start, start)

const bankLogin = afterBankLogin()
// The first page should not take a member whom the bank is signing in for a guest.
if (bankLogin) startAfter(bankLogin, BANK_MS)
// A first home tab whose content is nearly there is drawn once, with it.
else if (path === HOME && window.readyAhead) startAfter(window.readyAhead, WAIT_MS)
else start()
