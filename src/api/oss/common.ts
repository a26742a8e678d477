import { appSettings } from '@/config/settings'
import { sendFile } from '@/utils/pictures'

/** `source` says what the file is for, as in "goods", "headImg" or "evaluate"; `query` goes into the address. */
export function upload(filePath: string, source: string, query: Record<string, string> = {}) {
  const more = new URLSearchParams(query).toString()
  return sendFile({
    url: `${appSettings.apiUrl}v3/oss/common/upload${more && `?${more}`}`,
    filePath,
    formData: { source },
  })
}
