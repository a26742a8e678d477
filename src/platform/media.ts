import { shallowRef } from 'vue'
import { orAnew } from './http'
import { saveFile } from './shareSheet'
import { Cancelled, service } from './shell'
import { toast } from './ui'

export { Cancelled }

/** Thrown by `saveImage` if the picture cannot be downloaded. Other errors of `saveImage` come from the album. */
export class DownloadFailed extends Error {}

export interface LocalFile {
  /** A `blob:` address, for showing and uploading the file until the app closes. */
  path: string
  size: number
  /** File name with extension, if the picker returns it. */
  name?: string
}

interface Media {
  capturePhoto(): Promise<LocalFile>
  /** Picks up to `count` pictures. Browsers let the user pick more: the rest is dropped, unless `surplus` is set. */
  pickImages(count: number, options?: { surplus?: boolean }): Promise<LocalFile[]>
  /** Picks a video. The phone may ignore the limits, so the video may be longer. */
  pickVideo(limits?: { seconds?: number; compressed?: boolean; albumOnly?: boolean }): Promise<LocalFile>
  previewImages(urls: string[], current?: number | string, options?: { loop?: boolean }): void
  saveImage(address: string, name?: string): Promise<void>
  scanCode(): Promise<string>
}

/** Pictures in the full-screen viewer. */
export const previewed = shallowRef<{ urls: string[]; start: number; loop?: boolean } | null>(null)
/** Set while the scanner is open. Call it with the text that was read, or without one to cancel. */
export const scanner = shallowRef<((text?: string) => void) | null>(null)

let giveUp: (() => void) | undefined

/** Opens the file picker. Older phones don't report a cancelled picker, so the next call cancels the earlier one. */
function pickFiles(accept: string, count: number, { capture = false, surplus = false } = {}): Promise<LocalFile[]> {
  giveUp?.()
  return new Promise((resolve, reject) => {
    const input = document.createElement('input')
    // An iPhone loses an input that is not in the document, and the chosen file with it.
    input.hidden = true
    document.body.append(input)
    giveUp = () => {
      input.remove()
      reject(new Cancelled())
    }
    input.type = 'file'
    input.accept = accept
    input.multiple = count > 1
    if (capture) input.capture = 'environment'
    input.oncancel = giveUp
    input.onchange = () => {
      const files = [...(input.files ?? [])]
      input.remove()
      if (!files.length) return reject(new Cancelled())
      if (!surplus && files.splice(count).length) toast(`最多选择${count}张，其余的没有添加`)
      resolve(files.map((file) => ({ path: URL.createObjectURL(file), size: file.size, name: file.name })))
    }
    input.click()
  })
}

export async function fetchPicture(address: string, name?: string) {
  const file = await orAnew(fetch)(address, {})
    .then((answer) => (answer.ok ? answer.blob() : undefined))
    .catch(() => undefined)
  if (!file) throw new DownloadFailed(`picture not found: ${address}`)
  const { type } = file
  return new File([file], name ?? `${Date.now()}.${/^image\/(\w+)/.exec(type)?.[1] ?? 'png'}`, { type })
}

export const { capturePhoto, pickImages, pickVideo, previewImages, saveImage, scanCode } = service<Media>('media', {
  capturePhoto: async () => (await pickFiles('image/*', 1, { capture: true }))[0],
  pickImages: (count, options) => pickFiles('image/*', count, options),
  pickVideo: async () => (await pickFiles('video/*', 1))[0],

  previewImages(urls, current = 0, options) {
    const start = typeof current === 'string' ? urls.indexOf(current) : current
    if (urls.length) previewed.value = { urls, start: Math.max(0, start), ...options }
  },

  async saveImage(address, name) {
    const picture = await fetchPicture(address, name)
    await saveFile(picture, picture.name)
  },

  async scanCode() {
    const text = await new Promise<string | undefined>((resolve) => (scanner.value = resolve))
    scanner.value = null
    if (!text) throw new Cancelled()
    return text
  },
})
