import { ref, shallowRef } from 'vue'
import { openApp, openInBrowser } from '@/platform/browser'
import { device } from '@/platform/device'
import { downloadPackage, installPackage, type AppPackage, type InstallFailure } from '@/platform/installer'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { currentOffer, installedVersion, type UpdateOffer } from '@/utils/app-update-check'
import { $back } from '@/utils/navigation'
import { useSubmit } from '@/utils/submit'

/** A download that reports no progress for this long has failed. */
const SILENCE_MS = 60_000
/** Key for the installed update. If the app opens this page again after the restart, the page closes. */
const RESTARTED = 'update_restarted'

export function useUpdate() {
  const page = usePage()
  const { updata_info } = page.query
  const isDone = !!updata_info && storage.get(RESTARTED) === updata_info
  storage.remove(RESTARTED)
  const offer = isDone ? undefined : currentOffer()
  if (!offer) {
    if (!isDone) toast('参数出错')
    page.later(isDone ? 0 : 500, $back)
  }

  /** Set when the download reports its first progress. `total` is 0 if the server does not send the size. */
  const progress = shallowRef<{ received: number; total: number }>()
  /**
   * Whether the back key works and a forced update can be closed. True after a failed update, to keep the app usable.
   */
  const isBackFree = ref(!offer)
  page.on('back', (from) => from === 'user' && !isBackFree.value)

  function download(url: string) {
    return new Promise<AppPackage | null>((settle) => {
      let isOver = false
      let stopWatch = page.timeout(() => end(null), SILENCE_MS)
      let begun = () => {}
      void page.wait(new Promise<void>((resolve) => (begun = resolve)), { text: '下载更新文件...' })

      function end(given: AppPackage | null) {
        isOver = true
        stopWatch()
        begun()
        settle(given)
      }

      downloadPackage(url, (received, total) => {
        if (isOver) return
        begun()
        stopWatch()
        stopWatch = page.timeout(() => end(null), SILENCE_MS)
        progress.value = { received, total }
      }).then(end, () => end(null))
    })
  }

  async function install(given: AppPackage, isHot: boolean) {
    try {
      const { version, versionCode } = await page.wait(installPackage(given, installedVersion()), {
        text: '安装更新文件...',
      })
      if (isHot && version && versionCode) storage.set('appVersion', { version, versionCode })
    } catch (failure) {
      const { code, message } = failure as InstallFailure
      await modal({ content: `安装更新文件失败[${code}]：${message}`, showCancel: false })
      return
    }
    await modal({ content: '更新完成,请重启APP！', showCancel: false })
    storage.set(RESTARTED, updata_info)
    device.restart()
    return 'leaving'
  }

  const onUpdate = useSubmit(async ({ now_url }: UpdateOffer) => {
    const kind = /\.(apk|wgt)$/.exec(now_url)?.[1]
    isBackFree.value = !kind
    if (!kind) return openInBrowser(now_url) || openApp(now_url) || toast('打开错误')
    const given = await download(now_url)
    const outcome = given ? await install(given, kind === 'wgt') : toast('下载出错')
    if (outcome) return outcome
    isBackFree.value = true
    progress.value = undefined
  })

  function closeUpdate({ version }: UpdateOffer) {
    storage.set('update_ignore', version)
    $back()
  }

  return { offer, progress, isBackFree, onUpdate, closeUpdate }
}
