import { saveFile } from './shareSheet'
import { service } from './shell'

/** The `code` of the error that `open` throws if the phone has no app for the file type. */
export const NO_SUCH_APP = 1

interface Files {
  /** Renames a downloaded file within its folder. Returns its new address. */
  rename(filePath: string, name: string): Promise<string>
  /** Opens a file in another app. */
  open(filePath: string, type: string): Promise<void>
}

const names = new Map<string, string>()

// A browser cannot open a file in another app. It saves the file under its name instead.
export const files = service<Files>('files', {
  async rename(filePath, name) {
    names.set(filePath, name)
    return filePath
  },
  async open(filePath) {
    const answer = await fetch(filePath)
    await saveFile(await answer.blob(), names.get(filePath) ?? '')
    names.delete(filePath)
  },
})
