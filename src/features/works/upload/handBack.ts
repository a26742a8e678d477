import { appSettings } from '@/config/settings'
import type { UploadResult } from './rules'

declare global {
  interface Window {
    /** Provided by the page that shows the upload page in a frame. */
    receiveUploadResult?: (result: UploadResult) => void
  }
}

interface MiniProgram {
  postMessage(message: object): void
  navigateBack(): void
}

const CLOSE_MS = 100

/** Returns the app's window if the app shows this page in a frame. A foreign site does not count. */
function ownParent() {
  try {
    return parent !== window && parent.location.origin === location.origin ? parent : undefined
  } catch {
    return undefined
  }
}

const mobileType = new URLSearchParams(location.search).get('mobileType')

/** Loads WeChat's script, the only way to talk to the mini program that shows this page. */
export function loadBridge([src, integrity = ''] = appSettings.wechatBridge) {
  if (mobileType !== '5' || !src) return
  document.head.append(Object.assign(document.createElement('script'), { src, integrity, crossOrigin: 'anonymous' }))
}

/** Tells the app around this frame whether an upload is running. The app then asks before it closes the page. */
export const tellBusy = (isBusy: boolean) => ownParent()?.postMessage({ type: 'busy', isBusy }, location.origin)

let hasClosed = false

/** Sends the uploaded video's address to the app or mini program around this page, and closes the page. */
export function handBack(result: UploadResult) {
  const mini = mobileType === '5' ? (window as { wx?: { miniProgram?: MiniProgram } }).wx?.miniProgram : undefined
  const app = ownParent()
  const data = { type: 'success', ...result }

  if (mini) mini.postMessage({ data })
  else if (mobileType === '1') app?.receiveUploadResult?.(result)
  else app?.postMessage([data], location.origin)

  setTimeout(() => {
    // A frame must not change the app's history, so the app is asked to go back.
    if (app && !mini) return app.postMessage({ type: 'back' }, location.origin)
    if (!hasClosed) mini ? mini.navigateBack() : history.back()
    hasClosed = true
  }, CLOSE_MS)
}
