import { uploadFile, type UploadOptions } from '@/platform/http'
import { Cancelled, capturePhoto, pickImages, type LocalFile } from '@/platform/media'
import { actionSheet } from '@/platform/ui'
import { useStore } from '@/store'
import { isOk, type Answer } from './request'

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

export interface Uploaded {
  /** To show. */
  url: string
  /** To keep in records. */
  path: string
  width?: number
  height?: number
}

/** Uploads one file; an answer that is no JSON counts as refused. */
export async function sendFile(options: UploadOptions): Promise<Answer<Uploaded>> {
  const { data } = await uploadFile(options)
  try {
    return JSON.parse(data)
  } catch {
    return { state: 0, msg: '上传失败，请重试', data: { url: '', path: '' } }
  }
}

interface MultiUpload {
  fileArray?: string[]
  /** What the uploads share: address, name of the file field, further fields. */
  params?: Omit<UploadOptions, 'filePath'>
  success?: (answers: Answer<Uploaded>[]) => void
  fail?: (answer: { status?: number; state?: number; msg?: string }) => void
}

/** Uploads all files at once. `success` gets the accepted ones; `fail` always runs, with `status` 200 when all were. */
export function multifileUpload({ fileArray, params, success, fail }: MultiUpload) {
  if (!fileArray || !params) return ''
  const broken = { status: 0, state: 0, msg: '上传失败，请检查网络后重试', data: { url: '', path: '' } }
  const uploads = fileArray.map((filePath) => sendFile({ ...params, filePath }).catch(() => broken))
  return Promise.all(uploads).then((answers) => {
    if (!success) return
    const accepted = answers.filter(isOk)
    if (accepted.length) success(accepted)
    fail?.(answers.find((answer) => !isOk(answer)) ?? { status: 200, msg: 'no errors' })
  })
}
