import { uploadFile, type UploadOptions } from '@/platform/http'
import { Cancelled, capturePhoto, pickImages, type LocalFile } from '@/platform/media'
import { actionSheet } from '@/platform/ui'
import { useStore } from '@/store'
import { isOk, reportFailure, type Answer } from './request'

export interface PickedImages {
  errMsg: 'chooseImage:ok'
  tempFilePaths: string[]
  tempFiles: LocalFile[]
}

interface PickOptions {
  count?: number
  sourceType?: ('camera' | 'album')[]
  /** Accepted for callers' sake; pictures come as they are. */
  sizeType?: string[]
  success?: (picked: PickedImages) => void
  fail?: (error: unknown) => void
}

/** Lets the user take a photo or choose pictures. Nothing is called when the user thinks better of it. */
export async function $selectImage(
  _page: unknown,
  { count = 9, sourceType = ['camera', 'album'], success, fail }: PickOptions,
) {
  const sources = [
    { type: 'camera', text: '拍摄', permission: 'CAMERA', pick: async () => [await capturePhoto()] },
    { type: 'album', text: '从相册选择', permission: 'WRITE_EXTERNAL_STORAGE', pick: () => pickImages(count) },
  ] as const
  const offered = sources.filter(({ type }) => sourceType.includes(type))
  const chosen = offered[await actionSheet(offered.map(({ text }) => text))]
  if (!chosen || (await useStore().requestPermissions(chosen.permission)) !== 1) return
  let files: LocalFile[]
  try {
    files = await chosen.pick()
  } catch (error) {
    if (!(error instanceof Cancelled)) fail?.(error)
    return
  }
  success?.({ errMsg: 'chooseImage:ok', tempFilePaths: files.map(({ path }) => path), tempFiles: files })
}

/** The same as a promise of the files; none when the user thinks better of it. */
export async function choosePictures(count: number, sourceType?: PickOptions['sourceType']) {
  let files: LocalFile[] = []
  await $selectImage(null, { count, sourceType, success: ({ tempFiles }) => (files = tempFiles), fail: reportFailure })
  return files
}

const SMALL_BYTES = 400_000
/** The height is free: a shop's description pictures are narrow and very long. */
const SHRUNK = { maxWidth: 1920, quality: 0.8, convertSize: 2_000_000 }

/** A camera's photo at a size that a weak network can carry; whatever cannot be shrunk comes back as it is. */
export async function shrinkPhoto(file: LocalFile): Promise<LocalFile> {
  if (file.size <= SMALL_BYTES) return file
  try {
    const photo = await (await fetch(file.path)).blob()
    if (!/^image\/(jpeg|png|webp)$/.test(photo.type)) return file
    const { default: Compressor } = await import('compressorjs')
    const small = await new Promise<Blob>((success, error) => new Compressor(photo, { ...SHRUNK, success, error }))
    if (small.size >= file.size) return file
    const name = small.type === photo.type ? file.name : file.name?.replace(/\.\w+$/, '.jpg')
    return { path: URL.createObjectURL(small), size: small.size, name }
  } catch {
    return file
  }
}

export interface Uploaded {
  /** To show. */
  url: string
  /** To keep in records. */
  path: string
  width?: number
  height?: number
  /** The bank's id of a file that was sent with `target` 1. */
  fieldId?: string
}

/** `status` is there when the answer was not the backend's own: another HTTP status than 200, or no JSON. */
export type UploadAnswer = Answer<Uploaded | null> & { status?: number }

export async function sendFile(options: UploadOptions): Promise<UploadAnswer> {
  const { status, data } = await uploadFile(options)
  const failed = { status, state: 0, msg: '上传失败，请重试', data: null }
  try {
    return (status === 200 && JSON.parse(data)) || failed
  } catch {
    return failed
  }
}

interface MultiUpload {
  fileArray?: string[]
  /** What the uploads share: address, name of the file field, further fields. */
  params?: Omit<UploadOptions, 'filePath'>
  success?: (answers: UploadAnswer[]) => void
  fail?: (answer: { status?: number; state?: number; msg?: string }) => void
}

/** Uploads all files at once. `success` gets the accepted ones; `fail` always runs, with `status` 200 when all were. */
export function multifileUpload({ fileArray, params, success, fail }: MultiUpload) {
  if (!fileArray || !params) return ''
  const broken = { status: 0, state: 0, msg: '上传失败，请检查网络后重试', data: null }
  const uploads = fileArray.map((filePath) => sendFile({ ...params, filePath }).catch(() => broken))
  return Promise.all(uploads).then((answers) => {
    if (!success) return
    const accepted = answers.filter(isOk)
    if (accepted.length) success(accepted)
    fail?.(answers.find((answer) => !isOk(answer)) ?? { status: 200, msg: 'no errors' })
  })
}
