/**
 * Holds the calculations of the large video upload, without any network or storage access. A
 * checkpoint records which parts of which file are done, and `canResume` compares its `fileId`
 * with the picked file before the parts are counted. The other helpers work out the storage key,
 * region and environment, and format numbers for display.
 */
export const MAX_BYTES = 2 ** 31

export interface UploadResult {
  url: string
  name: string
}

/** Progress of a multipart upload, as the storage library reports it, and the file that it belongs to. */
export interface Checkpoint {
  /** Key of the file in the object storage. */
  name: string
  uploadId: string
  partSize: number
  fileSize: number
  doneParts: { number: number; etag: string }[]
  fileId?: string
  fileName?: string
}

export const fileIdOf = ({ name, size, lastModified }: File) => `${name}_${size}_${lastModified}`

/** The last part may be shorter than the others. */
export const uploadedSize = ({ doneParts, partSize, fileSize }: Checkpoint) =>
  doneParts.reduce((sum, { number }) => sum + Math.min(partSize, fileSize - (number - 1) * partSize), 0)

export function canResume(checkpoint: Checkpoint | null | undefined, file: File): checkpoint is Checkpoint {
  const size =
    checkpoint?.fileId === fileIdOf(file) && Array.isArray(checkpoint.doneParts) ? uploadedSize(checkpoint) : 0
  // Nothing done and everything done both mean a fresh start. Parts 1 and 3 of a 5-byte file with
  // 2-byte parts count 2 + 1 = 3, so that upload resumes.
  return size > 0 && size < file.size
}

export const newKey = (fileName: string) =>
  `videos/${Date.now()}_${Math.random().toString(36).slice(2, 8)}.${fileName.split('.').pop()}`

export function regionOf(
  given: string | null | undefined,
  { ossRegion, ossDomain }: { ossRegion: string; ossDomain: string },
) {
  const named = given || ossRegion
  // Cuts the domain and the dot before it: 'oss-east.store.example' becomes 'oss-east'.
  const region = ossDomain && named.endsWith(`.${ossDomain}`) ? named.slice(0, -ossDomain.length - 1) : named
  return region.startsWith('oss-') ? region : `oss-${region}`
}

export const getEnvByApiUrl = (apiUrl: string, uatLabel: string) =>
  apiUrl.includes('test') ? 'dev' : uatLabel && apiUrl.includes(uatLabel) ? 'uat' : 'prod'

export function formatFileSize(bytes = 0) {
  if (!bytes) return '0 B'
  // For 1536 bytes, log2 is about 10.6, so the power is 1 and the text is '1.5 KB'. The cap of 3
  // keeps larger sizes in GB.
  const power = Math.min(3, Math.floor(Math.log2(bytes) / 10))
  return `${Number((bytes / 1024 ** power).toFixed(2))} ${['B', 'KB', 'MB', 'GB'][power]}`
}

export function formatDuration(seconds: number) {
  if (!Number.isFinite(seconds)) return '未知'
  const [h, m, s] = [seconds / 3600, (seconds % 3600) / 60, seconds % 60].map(Math.floor)
  return `${h ? `${h}小时` : ''}${h || m ? `${m}分钟` : ''}${s}秒`
}
