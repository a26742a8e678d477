import { service } from '@/platform/shell'

interface Providers {
  /** Payment apps that the phone can open: "wxpay", "alipay", "paypal". */
  providers(): Promise<string[]>
}

export const { providers } = service<Providers>('payment', { providers: async () => [] })

interface LaunchArguments {
  /** What another app handed over when it opened this one or brought it back; empty when nothing. */
  read(): string
  clear(): void
}

export const launchArguments = service<LaunchArguments>('launchArguments', { read: () => '', clear() {} })
