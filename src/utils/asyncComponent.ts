import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { retryErrors } from '@/platform/retryErrors'

const RETRY_MS = 2000

/** Makes a component whose file loads after the file of its page. A failed download is retried until it succeeds. */
export const asyncComponent = <View extends Component>(loader: AsyncComponentLoader<View>) =>
  defineAsyncComponent({
    loader,
    onError(failure, retry, _, tries) {
      if (tries > 1) retryErrors.add(failure)
      setTimeout(retry, RETRY_MS)
    },
  })
