import { appSettings } from '@/config/settings'
import type { UploadResult } from './rules'

declare global {
  interface Window {
    /** Offered by a host that shows the upload page in a frame. */
    receiveUploadResult?: (result: UploadResult) => void
  }
}

interface MiniProgram {
  postMessage(message: object): void
  navigateBack(): void
}

const CLOSE_MS = 100

/** The app around this frame; a foreign site is none. */
function ownParent() {
  try {
    return parent !== window && parent.location.origin === location.origin ? parent : undefined
  } catch {
    return undefined
  }
}

const mobileType = new URLSearchParams(location.search).get('mobileType')

/** Only WeChat's own script can speak with the mini program around the page. */
export function loadBridge([src, integrity = ''] = appSettings.wechatBridge) {
  if (mobileType !== '5' || !src) return
  document.head.append(Object.assign(document.createElement('script'), { src, integrity, crossOrigin: 'anonymous' }))
}

/** Whoever shows the page in a frame asks before it goes. */
export const tellBusy = (isBusy: boolean) => ownParent()?.postMessage({ type: 'busy', isBusy }, location.origin)

let hasClosed = false

/** Gives the result to whoever shows the page, and has the page closed. */
export function handBack(result: UploadResult) {
  const mini = mobileType === '5' ? (window as { wx?: { miniProgram?: MiniProgram } }).wx?.miniProgram : undefined
  const app = ownParent()
  const data = { type: 'success', ...result }

  if (mini) mini.postMessage({ data })
  else if (mobileType === '1') app?.receiveUploadResult?.(result)
  else app?.postMessage([data], location.origin)

  setTimeout(() => {
    // The app's frame may not move the history around it, so it asks.
    if (app && !mini) return app.postMessage({ type: 'back' }, location.origin)
    if (!hasClosed) mini ? mini.navigateBack() : history.back()
    hasClosed = true
  }, CLOSE_MS)
}
