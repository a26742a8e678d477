import { service } from './shell'

interface Consent {
  /** The shell has asked the visitor before the app started. */
  asked: boolean
}

export const consent = service<Consent>('consent', { asked: false })

interface LaunchArguments {
  /** What another app handed over when it opened this one or brought it back; empty when nothing. */
  read(): string
  clear(): void
}

export const launchArguments = service<LaunchArguments>('launchArguments', { read: () => '', clear() {} })
