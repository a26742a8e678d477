import { createApp, defineComponent, h } from 'vue'
import { Page, providePage } from './page'

/** Runs a composable on a page: a new one, or the one that the test passes. */
export function onPage<T>(setup: () => T, page = new Page('/pages/index/index', {})) {
  let result!: T
  const Inner = defineComponent(() => {
    result = setup()
    return () => null
  })
  const app = createApp(
    defineComponent(() => {
      providePage(page)
      return () => h(Inner)
    }),
  )
  app.mount(document.createElement('div'))
  const close = () => {
    page.close()
    app.unmount()
  }
  return { page, result, close }
}
