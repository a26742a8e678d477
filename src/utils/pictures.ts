import { uploadFile, type UploadOptions } from '@/platform/http'
import { Cancelled, capturePhoto, pickImages, type LocalFile } from '@/platform/media'
import { unavailable } from '@/platform/shell'
import { actionSheet } from '@/platform/ui'
import { useStore } from '@/store'
import { reportFailure, type Answer } from './request'

type Source = 'camera' | 'album'

/** Lets the user take a photo or choose pictures. Returns none if the user cancels. */
export async function askForPictures(count = 9, allowed: Source[] = ['camera', 'album']): Promise<LocalFile[]> {
  const sources = [
    { type: 'camera', text: '拍摄', permission: 'CAMERA', pick: async () => [await capturePhoto()] },
    { type: 'album', text: '从相册选择', permission: 'WRITE_EXTERNAL_STORAGE', pick: () => pickImages(count) },
  ] as const
  const offered = sources.filter(({ type }) => allowed.includes(type))
  const chosen = offered[await actionSheet(offered.map(({ text }) => text))]
  if (!chosen || (await useStore().requestPermissions(chosen.permission)) !== 1) return []
  try {
    return await chosen.pick()
  } catch (error) {
    if (error instanceof Cancelled) return []
    throw error
  }
}

/** Like `askForPictures()`, but shows an error instead of throwing it, and returns no pictures then. */
export const choosePictures = (count: number, allowed?: Source[]) =>
  askForPictures(count, allowed).catch((error): LocalFile[] => {
    reportFailure(error)
    return []
  })

const SMALL_BYTES = 400_000

/**
 * Shrinks a photo for weak networks. A photo that cannot be shrunk is returned as it is. Only HEIC is refused then,
 * since few phones can show it.
 */
export async function shrinkPhoto(file: LocalFile): Promise<LocalFile> {
  let isHeic = false
  try {
    const photo = await (await fetch(file.path)).blob()
    isHeic = /^image\/hei[cf]/.test(photo.type)
    if (!isHeic && (file.size <= SMALL_BYTES || !/^image\/(jpeg|png|webp)$/.test(photo.type))) return file
    const { shrink } = await import('./shrink')
    const small = await shrink(photo, isHeic ? 'image/jpeg' : 'auto')
    if (!isHeic && small.size >= file.size) return file
    const name = small.type === photo.type ? file.name : file.name?.replace(/\.\w+$/, '.jpg')
    return { path: URL.createObjectURL(small), size: small.size, name }
  } catch {
    if (isHeic) unavailable('照片格式不支持，请换一张或改用截图')
    return file
  }
}

export interface Uploaded {
  /** Address for showing the file. */
  url: string
  /** Path for storing the file in records. */
  path: string
  width?: number
  height?: number
  /** The bank's id of the file, if it was uploaded with `target` 1. */
  fieldId?: string
}

/** `status` is set if the response did not come from the backend itself: an HTTP status other than 200, or no JSON. */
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
