import { appSettings } from '@/config/settings'
import type { LocalFile } from '@/platform/media'
import { sendFile } from '@/utils/pictures'
import { accessToken } from '@/utils/request'

/** Returns the upload URL. Sellers, too, upload to the buyers' backend: `uploadUrl({ source: 'sellerDeco' })`. */
export function uploadUrl(query: Record<string, string> = {}, path = 'v3/oss/common/upload') {
  const text = new URLSearchParams(query).toString()
  return `${appSettings.apiUrl}${path}${text && `?${text}`}`
}

/** `source` is the file's purpose. Put it into `serverUrl` or into `formData`, never into both. */
export interface UploadTarget {
  serverUrl?: string
  formData?: Record<string, string>
  /** Name of the form field with the file. */
  fileKeyName?: string
  /** Sends the member's token. */
  token?: boolean
  /** Sends a new, random file name in the form field `fileName`. */
  named?: boolean
  timeout?: number
}

const extensionOf = ({ name, path }: LocalFile) => /\.(\w+)$/.exec(name || path)?.[1] ?? 'jpg'
const newName = (file: LocalFile) => `${Date.now()}${String(Math.random()).slice(2)}.${extensionOf(file)}`

/** Uploads one file: `await dataOf(upload(file, { formData: { source: 'headImg' } }))`. */
export function upload(
  file: LocalFile,
  { serverUrl = uploadUrl(), formData, fileKeyName, token, named, timeout }: UploadTarget,
  onProgress?: (percent: number) => void,
) {
  return sendFile({
    url: serverUrl,
    filePath: file.path,
    fileName: file.name,
    name: fileKeyName,
    formData: { ...formData, ...(named && { fileName: newName(file) }) },
    header: token ? { authorization: `Bearer ${accessToken() ?? ''}` } : {},
    timeout,
    onProgress,
  })
}
