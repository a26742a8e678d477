import { device } from './device'
import { Cancelled, unavailable } from './shell'
import { modal } from './ui'

async function open(data: ShareData) {
  try {
    await navigator.share(data)
  } catch (error) {
    throw (error as Error).name === 'AbortError' ? new Cancelled() : error
  }
}

/** Opens the system's share sheet. An iPhone allows it only right after a tap, so the user may be asked for another. */
export const openShareSheet = (data: ShareData) =>
  open(data).catch(async (error: Error) => {
    if (error.name !== 'NotAllowedError') throw error
    if (!(await modal({ content: '已准备好，点“继续”保存或分享', confirmText: '继续' }))) throw new Cancelled()
    return open(data)
  })

/**
 * Whether the browser ignores downloads, as those inside WeChat and other apps do. Our own shell and phone makers'
 * browsers accept them, though some of these are web views, too. "MQQBrowser" does not count, as QQ uses that name.
 */
const isDropped = () => !window.appShell && /; wv\)(?!.*[a-z]Browser)|MicroMessenger/.test(navigator.userAgent)

/** Saves a file. An iPhone gets the share sheet: it would show a download in place of the app, without a way back. */
export async function saveFile(content: Blob, name: string) {
  const files = [new File([content], name, { type: content.type })]
  if (device.isIos && navigator.canShare?.({ files })) return openShareSheet({ files })
  if (isDropped()) unavailable('请在浏览器中打开后保存')
  const link = document.createElement('a')
  link.href = URL.createObjectURL(content)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
