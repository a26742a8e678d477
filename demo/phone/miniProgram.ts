import { ask, elsewhere, showApp } from './parts/screen'
import { callHook, offer } from './parts/shell'

const NAME = '微信小程序'
let launchText = ''

/** Functions that the mini program's frame calls in the app around it. */
interface Opener {
  demoOpener?: { report(text: string): void; close(): void }
}

/** Opens the platform's mini program, which is a page of this app in a frame. */
async function launchMiniProgram({ path }: { path: string }) {
  const { closed, close } = showApp(NAME, new URL(path, location.origin).href)
  ;(window as Opener).demoOpener = { report: (text) => (launchText = text), close }
  void elsewhere(() => closed)
}

offer('miniProgram', { launchMiniProgram })
offer('launchArguments', { read: () => launchText, clear: () => (launchText = '') })

if (window.name === NAME) {
  const opener = () => (parent as Opener).demoOpener
  const leave = async () => void setTimeout(() => opener()?.close())
  offer('miniRuntime', {
    isInside: () => true,
    login: async () => `code${Date.now()}`,
    async requestPayment(orderInfo: object) {
      if ((await ask('微信支付', '演示支付，不会扣款', '支付')) !== '支付') throw new Error('cancelled')
      await callHook('pay-notice', { orderInfo })
    },
    launchApp(text: string) {
      opener()?.report(text)
      return leave()
    },
    exit: leave,
    navigateBack: leave,
  })
}
