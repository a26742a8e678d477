import type { UploadOptions } from '@/platform/http'
import type { LocalFile } from '@/platform/media'
import { askForPictures, sendFile, type UploadAnswer } from '@/utils/pictures'
import { isOk } from '@/utils/request'

interface PickedImages {
  errMsg: 'chooseImage:ok'
  tempFilePaths: string[]
  tempFiles: LocalFile[]
}

interface PickOptions {
  count?: number
  sourceType?: ('camera' | 'album')[]
  /** Has no effect: pictures keep their original size. */
  sizeType?: string[]
  success?: (picked: PickedImages) => void
  fail?: (error: unknown) => void
}

/** Lets the user take a photo or choose pictures. Calls neither `success` nor `fail` when the user cancels. */
export async function $selectImage(_page: unknown, { count, sourceType, success, fail }: PickOptions) {
  let files: LocalFile[]
  try {
    files = await askForPictures(count, sourceType)
  } catch (error) {
    return fail?.(error)
  }
  if (files.length)
    success?.({ errMsg: 'chooseImage:ok', tempFilePaths: files.map(({ path }) => path), tempFiles: files })
}

interface MultiUpload {
  fileArray?: string[]
  /** Options for all uploads: address, name of the file field, further fields. */
  params?: Omit<UploadOptions, 'filePath'>
  success?: (answers: UploadAnswer[]) => void
  fail?: (answer: { status?: number; state?: number; msg?: string }) => void
}

/** Uploads all files. `success` gets the accepted ones, `fail` the first failure, or `status` 200 if none failed. */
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
