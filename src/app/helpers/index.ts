import type { App } from 'vue'
import { useStore } from '@/store'
import { asyncComponent } from '@/utils/asyncComponent'
import * as dates from '@/utils/dates'
import { helpers } from './names'

declare global {
  interface Date {
    Format(pattern?: string): string
    DateAdd(
      ...change: Parameters<typeof dates.DateAdd> extends [Date, ...infer Change] ? Change : never
    ): Date | undefined
  }
}

/** Installs the helpers, the store and two components globally, for pages outside this repository. */
export function installHelpers(app: App) {
  Object.assign(app.config.globalProperties, helpers, { $store: useStore() })
  app.component(
    'LoginPop',
    asyncComponent(() => import('@/components/login/LoginPop.vue')),
  )
  app.component(
    'FixedTabBar',
    asyncComponent(() => import('@/components/controls/FixedTabBar.vue')),
  )

  Object.defineProperties(Date.prototype, {
    Format: {
      value(this: Date, pattern?: string) {
        return dates.Format(this, pattern)
      },
    },
    DateAdd: {
      value(this: Date, unit: Parameters<typeof dates.DateAdd>[1], count: number) {
        return dates.DateAdd(this, unit, count)
      },
    },
  })
}
