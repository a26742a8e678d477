/// <reference types="vite/client" />
// Types of the `<van-…>` components in templates.
import type {} from 'vant'

declare module '*.vue' {
  import type { DefineComponent } from 'vue'
  const component: DefineComponent<object, object, unknown>
  export default component
}
