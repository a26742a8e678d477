import { defineAsyncComponent, type App } from 'vue'
import { $diyNavTo } from '@/components/deco/links'
import { useStore } from '@/store'
import * as base from '@/utils/base'
import * as common from '@/utils/common'
import * as dates from '@/utils/dates'
import * as navigation from '@/utils/navigation'
import * as pictures from '@/utils/pictures'
import { request } from '@/utils/request'
import * as stat from '@/utils/stat'
import * as validators from '@/utils/validators'

const all = {
  ...base,
  ...common,
  ...dates,
  ...navigation,
  ...pictures,
  ...stat,
  ...validators,
  $diyNavTo,
  $request: request,
}

type Helpers = { [Name in keyof typeof all as Name extends `$${string}` ? Name : never]: (typeof all)[Name] }

declare module 'vue' {
  interface ComponentCustomProperties extends Helpers {
    $store: ReturnType<typeof useStore>
  }
}

declare global {
  interface Date {
    Format(pattern?: string): string
    DateAdd(
      ...change: Parameters<typeof dates.DateAdd> extends [Date, ...infer Change] ? Change : never
    ): Date | undefined
  }
}

/** What every page reaches by name, without an import. */
export function installHelpers(app: App) {
  if (app.config.globalProperties.$store) return
  for (const [name, helper] of Object.entries(all)) {
    if (name.startsWith('$')) app.config.globalProperties[name] = helper
  }
  app.config.globalProperties.$store = useStore()
  app.component(
    'LoginPop',
    defineAsyncComponent(() => import('@/components/login/LoginPop.vue')),
  )
  app.component(
    'FixedTabBar',
    defineAsyncComponent(() => import('@/components/controls/FixedTabBar.vue')),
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
