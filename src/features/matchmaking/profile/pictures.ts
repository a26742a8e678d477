/*
 * Upload settings for the avatar and the ID photos: form data, size limit and a report that turns
 * a failed upload into a toast.
 */
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { isOk, Refusal, sayNothing, type Report } from '@/utils/request'

const MB = 1024 * 1024

/**
 * `refused` is the fallback when the backend answered without a usable message, `offline` the text
 * for failures that are no `Refusal`.
 */
const failsWith =
  (refused: string, offline: string): Report =>
  (failure) => {
    sayNothing(failure)
    // A cancelled upload ends without a toast.
    if (failure instanceof Cancelled) return
    if (!(failure instanceof Refusal)) return toast(offline)
    const { answer } = failure
    // A response with a `status` is not the backend's own, so its message is not shown.
    toast((answer && !isOk(answer) && !('status' in answer) && answer.msg) || refused)
  }

export const AVATAR = {
  to: { formData: { source: 'headImg' } },
  sizeLimit: { bytes: 4 * MB, text: '头像不能超过 4MB' },
  report: failsWith('头像上传失败', '头像上传失败'),
}

export const ID_PHOTO = {
  to: { formData: { source: 'aptitude' }, token: true },
  sizeLimit: { bytes: 10 * MB, text: '图片不能超过 10MB' },
  report: failsWith('上传失败', '网络异常，上传失败'),
}
