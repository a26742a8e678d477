import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'
import { repeated } from '@/platform/repeated'

const AGAIN_MS = 2000

/** A part of a page whose file comes after the page's own; one that a weak network lost is asked for until it is there. */
export const asyncComponent = <View extends Component>(loader: AsyncComponentLoader<View>) =>
  defineAsyncComponent({
    loader,
    onError(failure, retry, _, tries) {
      if (tries > 1) repeated.add(failure)
      setTimeout(retry, AGAIN_MS)
    },
  })
