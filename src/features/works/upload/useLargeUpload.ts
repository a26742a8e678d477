/*
 * Runs the upload of one large video and holds the state that its page shows. Picking a file looks
 * for a saved checkpoint, starting calls `transfer`, and success stores the result and passes it
 * to `handBack`. Progress reports save the checkpoint in `localStorage`, so an interrupted upload
 * can go on even after the page was reloaded. Attempts are numbered, and their callbacks check
 * that number before they touch the state.
 */
import { shallowReactive } from 'vue'
import { handBack } from './handBack'
import {
  canResume,
  fileIdOf,
  formatFileSize,
  MAX_BYTES,
  uploadedSize,
  type Checkpoint,
  type UploadResult,
} from './rules'
import { isForgotten, transfer } from './transfer'

const CHECKPOINT = 'uploadCheckpoint'
const RETRIES = 3
const RETRY_MS = 2000

/** Stores or removes a value. Errors are ignored, for example when the storage is full. */
function keep(key: string, value?: unknown) {
  try {
    if (value === undefined) localStorage.removeItem(key)
    else localStorage.setItem(key, JSON.stringify(value))
  } catch {
    return
  }
}

function savedCheckpoint(): Checkpoint | null {
  try {
    return JSON.parse(localStorage.getItem(CHECKPOINT) ?? 'null')
  } catch {
    // Text that cannot be parsed, or a storage that cannot be read, counts as no checkpoint.
    return null
  }
}

interface State {
  step: 'empty' | 'picked' | 'resumable' | 'uploading' | 'failed' | 'done'
  file?: File
  /** Undefined while no progress bar is shown. */
  percent?: number
  status: string
  result?: UploadResult
}

const EMPTY: State = { step: 'empty', file: undefined, percent: undefined, status: '', result: undefined }

export function useLargeUpload() {
  // Shallow, so that the `File` inside stays the browser's own object and is not wrapped in a
  // proxy.
  const state = shallowReactive({ ...EMPTY })
  let checkpoint: Checkpoint | undefined
  /** Number of the newest attempt. Earlier attempts may not change anything. */
  let attempt = 0

  function setCheckpoint(next?: Checkpoint) {
    checkpoint = next
    keep(CHECKPOINT, next)
  }

  function handleFileSelect(file?: File) {
    if (!file || state.step === 'uploading') return
    if (file.size > MAX_BYTES) return alert(`文件大小不能超过 2GB！当前文件大小：${formatFileSize(file.size)}`)
    const saved = savedCheckpoint()
    // A checkpoint that does not fit the picked file is also removed from the storage, so picking
    // another video gives up the earlier upload.
    setCheckpoint(canResume(saved, file) ? saved : undefined)
    // With 3 of 5 bytes uploaded, the bar starts at 60.
    const percent = checkpoint && Math.floor((uploadedSize(checkpoint) * 100) / file.size)
    Object.assign(state, EMPTY, { file, percent, step: checkpoint ? 'resumable' : 'picked' })
  }

  function succeed(result: UploadResult) {
    keep('oss_uploaded_video', { ...result, time: new Date().toLocaleString() })
    keep('oss_upload_just_completed', true)
    setCheckpoint()
    Object.assign(state, { step: 'done', result, percent: 100, status: '✅ 上传成功！' })
    setTimeout(() => (state.percent = undefined), 500)
    handBack(result)
  }

  async function performUpload(file: File, retries: number) {
    // A retry takes a new number too, so late progress from the attempt before it is ignored.
    const own = ++attempt
    const isCurrent = () => own === attempt
    try {
      const url = await transfer({
        file,
        checkpoint: canResume(checkpoint, file) ? checkpoint : undefined,
        isCurrent,
        onProgress(fraction, reported) {
          if (!isCurrent()) return
          if (reported) {
            // Picks the fields that JSON can store and leaves out the file object. The file's id
            // is added because `canResume` needs it to recognise the file later.
            const { name, uploadId, partSize, doneParts } = reported
            setCheckpoint({
              name,
              uploadId,
              partSize,
              doneParts,
              fileId: fileIdOf(file),
              fileName: file.name,
              fileSize: file.size,
            })
          }
          state.percent = Math.floor(fraction * 100)
        },
      })
      if (url && isCurrent()) succeed({ url, name: file.name })
    } catch (failure) {
      if (!isCurrent()) return
      // Must happen before the retry: the next attempt then starts under a new key instead of
      // resuming an upload that the storage no longer knows.
      if (isForgotten(failure)) setCheckpoint()
      if (retries < RETRIES) {
        state.status = `⏳ 上传失败，正在重试 (${retries + 1}/${RETRIES})...`
        setTimeout(() => isCurrent() && performUpload(file, retries + 1), RETRY_MS)
      } else {
        Object.assign(state, { step: 'failed', status: '❌ 上传失败，请检查网络后重试' })
        setTimeout(() => isCurrent() && (state.status = ''), 3000)
      }
    }
  }

  function startUpload() {
    if (!state.file || state.step === 'uploading' || state.step === 'done') return
    // A resumed file keeps the percentage it already shows; a new one starts at 0.
    Object.assign(state, { step: 'uploading', status: '', percent: state.percent ?? 0 })
    void performUpload(state.file, 0)
  }

  /** Removes the video. A running upload continues in the background, but its result is ignored. */
  function deleteVideo() {
    // Outdates the running attempt and also stops a retry that is still waiting for its timer.
    attempt++
    setCheckpoint()
    Object.assign(state, EMPTY)
  }

  return { state, handleFileSelect, startUpload, deleteVideo }
}
