import { saveFile } from './shareSheet'
import { service } from './shell'

/** The `code` with which `open` fails when the phone has no app for the type. */
export const NO_SUCH_APP = 1

interface Files {
  /** Renames a downloaded file within its folder, and answers its new address. */
  rename(filePath: string, name: string): Promise<string>
  /** Hands a file to another app. */
  open(filePath: string, type: string): Promise<void>
}

const names = new Map<string, string>()

// A browser saves the file under its name, which counts as opened.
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
