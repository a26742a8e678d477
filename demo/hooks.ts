import type { Handler } from './core'
export const hooks: Record<string, Handler> = { reset: () => null }
