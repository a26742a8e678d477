import { memberStorage, storage } from '@/platform/storage'
import type { UploadResult } from './rules'

const VIDEO = memberStorage('oss_uploaded_video')
const IS_NEW = memberStorage('oss_upload_just_completed')

export function keepUploadedVideo({ url, name }: UploadResult) {
  storage.set(VIDEO, { url, name, time: new Date().toLocaleString() })
  storage.set(IS_NEW, true)
}

/** Returns the last uploaded large video. `isNew` is true only for the first call after the upload. */
export function takeUploadedVideo() {
  const taken = { video: storage.get<UploadResult>(VIDEO), isNew: !!storage.get(IS_NEW) }
  storage.remove(IS_NEW)
  return taken
}

export const dropUploadedVideo = () => [VIDEO, IS_NEW].forEach(storage.remove)
