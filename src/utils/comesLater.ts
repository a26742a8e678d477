import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'

const AGAIN_MS = 2000

const repeated = new WeakSet<Error>()
/** Whether a part has failed that nobody has just asked for. */
export const isRepeated = (failure: Error) => repeated.has(failure)

/** A part of a page whose file comes after the page's own; one that a weak network lost is asked for until it is there. */
export const comesLater = <View extends Component>(loader: AsyncComponentLoader<View>) =>
  defineAsyncComponent({
    loader,
    onError(failure, retry, _, tries) {
      if (tries > 1) repeated.add(failure)
      setTimeout(retry, AGAIN_MS)
    },
  })
