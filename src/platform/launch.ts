import { service } from './shell'

interface Consent {
  /** The native shell has already asked for consent, before the app started. */
  asked: boolean
}

export const consent = service<Consent>('consent', { asked: false })

interface LaunchArguments {
  /** Returns the string that another app passed when it opened this app or brought it back, or ''. */
  read(): string
  clear(): void
}

export const launchArguments = service<LaunchArguments>('launchArguments', { read: () => '', clear() {} })
