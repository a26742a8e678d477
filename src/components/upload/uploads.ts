import { onScopeDispose, shallowReactive } from 'vue'
import { upload, type UploadTarget } from '@/api/oss/common'
import type { LocalFile } from '@/platform/media'
import { usePage } from '@/platform/page'
import { shrinkPhoto, type Uploaded } from '@/utils/pictures'
import { isOk, Refusal } from '@/utils/request'

/** Time limit for one upload, because its form cannot be saved in the meantime. */
const PICTURE_MS = 180_000

export interface SizeLimit {
  bytes: number
  /** Message for a picture that is too large even after shrinking. */
  text: string
}

export interface Sending {
  /** Local address of the file. */
  path: string
  percent: number
}

/** Returns the running uploads, and `send`, which shrinks, checks and uploads a picture. It throws failures. */
export function usePictureUploads() {
  const sending = shallowReactive<Sending[]>([])

  async function send(file: LocalFile, target: UploadTarget, limit?: SizeLimit): Promise<Uploaded> {
    const tile = shallowReactive({ path: file.path, percent: 0 })
    sending.push(tile)
    try {
      const small = await shrinkPhoto(file)
      if (limit && small.size > limit.bytes) throw new Refusal({ state: 413, msg: limit.text, data: null })
      // Stays below 100% until the backend has responded.
      const onProgress = (percent: number) => (tile.percent = Math.min(98, percent))
      const answer = await upload(small, { timeout: PICTURE_MS, ...target }, onProgress)
      const url = answer.data?.url || answer.data?.path
      if (!answer.data || !url) throw new Refusal(answer, (!isOk(answer) && answer.msg) || '上传失败，请重试')
      return { ...answer.data, url }
    } finally {
      sending.splice(sending.indexOf(tile), 1)
    }
  }

  return { sending, send }
}

/** Makes the page wait for running uploads, so that nothing is submitted without its pictures: `@uploading="hold"`. */
export function useUploadWait() {
  const page = usePage()
  let end: (() => void) | undefined
  function hold(busy: boolean) {
    if (busy && !end) void page.wait(new Promise<void>((resolve) => (end = resolve)), { text: '上传中' })
    if (busy) return
    end?.()
    end = undefined
  }
  onScopeDispose(() => hold(false))
  return hold
}
