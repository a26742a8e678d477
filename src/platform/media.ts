import { shallowRef } from 'vue'
import { orAnew } from './http'
import { saveFile } from './shareSheet'
import { Cancelled, service } from './shell'
import { toast } from './ui'

export { Cancelled }

/** A picture to be saved could not be fetched; any other failure of `saveImage` is the album's. */
export class DownloadFailed extends Error {}

export interface LocalFile {
  /** A `blob:` address, good for showing and for uploading while the app runs. */
  path: string
  size: number
  /** With its extension, where the picker tells it. */
  name?: string
}

interface Media {
  capturePhoto(): Promise<LocalFile>
  /** A browser's picker knows no limit: the `surplus` is dropped with a word, unless the caller wants to see it. */
  pickImages(count: number, options?: { surplus?: boolean }): Promise<LocalFile[]>
  /** The limits are a request to the phone's picker; what it answers may be longer. */
  pickVideo(limits?: { seconds?: number; compressed?: boolean; albumOnly?: boolean }): Promise<LocalFile>
  previewImages(urls: string[], current?: number | string, options?: { loop?: boolean }): void
  saveImage(address: string, name?: string): Promise<void>
  scanCode(): Promise<string>
}

/** What the full-screen viewer shows. */
export const previewed = shallowRef<{ urls: string[]; start: number; loop?: boolean } | null>(null)
/** The scanner on screen: what it does with the text it reads, or without one. */
export const scanner = shallowRef<((text?: string) => void) | null>(null)

let giveUp: (() => void) | undefined

/** Older phones do not tell that the user left the picker; then the next pick ends the waiting one. */
function pickFiles(accept: string, count: number, { capture = false, surplus = false } = {}): Promise<LocalFile[]> {
  giveUp?.()
  return new Promise((resolve, reject) => {
    const input = document.createElement('input')
    // An iPhone forgets one that is not in the document, and the choice with it.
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
