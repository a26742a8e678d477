import { appSettings } from '@/config/settings'
import { service } from './shell'

export interface AppPackage {
  file: Blob
  /** The maker's signature of the file (ECDSA P-256, SHA-256, r and s in 64 bytes), from "<address>.sig". */
  signature: ArrayBuffer | null
}

export interface Installed {
  version?: string
  versionCode?: string
}

interface Installer {
  /**
   * Installs a package and returns the version inside it. A ".wgt" file is a ZIP of the app's built files, which the
   * shell shows after `device.restart()`. Any other file is the system's own package. The version must be higher than
   * `installed`: old packages with known faults are signed, too.
   */
  install(file: Blob, installed: Installed): Promise<Installed>
}

/** Thrown if a package was not installed. `code` -1: the signature was refused, -2: this browser cannot install. */
export class InstallFailure extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

/** Whether to offer updates. If an app store installs them, the shell's `installer` is an empty object. */
export const canInstall = () => !!window.appShell?.installer

/** Whether the native shell shows files that `install` has stored. Other shells may load them from the server. */
export const hasInstalledFiles = () => !!(window.appShell?.installer as Partial<Installer> | undefined)?.install

const { install } = service<Installer>('installer', {
  install: async () => {
    throw new InstallFailure(-2, '请在手机 App 中更新')
  },
})

/** Downloads a package and its signature. Returns null if the server refuses; rejects without a connection. */
export async function downloadPackage(
  url: string,
  progress: (received: number, total: number) => void = () => {},
): Promise<AppPackage | null> {
  const answer = await fetch(url)
  if (answer.status !== 200 || !answer.body) return null
  const total = Number(answer.headers.get('content-length')) || 0
  const parts: BlobPart[] = []
  let received = 0
  for (const reader = answer.body.getReader(); ;) {
    const { done, value } = await reader.read()
    if (done) break
    parts.push(value)
    received += value.length
    progress(received, total)
  }
  const signature = await fetch(`${url}.sig`)
  return { file: new Blob(parts), signature: signature.ok ? await signature.arrayBuffer() : null }
}

const bytes = (base64: string) => Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))

async function isGenuine({ file, signature }: AppPackage, updateKey: string) {
  if (!signature || !updateKey) return false
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const key = await crypto.subtle.importKey('spki', bytes(updateKey), algorithm, false, ['verify'])
  return crypto.subtle.verify(algorithm, key, signature, await file.arrayBuffer())
}

/** Installs a package if the maker has signed it. Otherwise rejects with an `InstallFailure`. */
export async function installPackage(
  given: AppPackage,
  installed: Installed,
  updateKey = appSettings.updateKey,
): Promise<Installed> {
  if (!(await isGenuine(given, updateKey).catch(() => false))) throw new InstallFailure(-1, '更新包校验未通过')
  return install(given.file, installed)
}
