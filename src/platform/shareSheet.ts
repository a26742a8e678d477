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

/** The system's own sheet. An iPhone opens it only right after a tap: where that was too long ago, it asks for another. */
export const openShareSheet = (data: ShareData) =>
  open(data).catch(async (error: Error) => {
    if (error.name !== 'NotAllowedError') throw error
    if (!(await modal({ content: '已准备好，点“继续”保存或分享', confirmText: '继续' }))) throw new Cancelled()
    return open(data)
  })

/**
 * The browsers inside WeChat and other apps drop what a page saves; a shell of our own takes it, and so do makers' own
 * browsers, though some are web views, too. "MQQBrowser" is also what QQ shows links in.
 */
const isDropped = () => !window.appShell && /; wv\)(?!.*[a-z]Browser)|MicroMessenger/.test(navigator.userAgent)

/** An iPhone only shows what is downloaded, without a way back to an installed app; its sheet saves to the album, too. */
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
