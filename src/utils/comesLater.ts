import { defineAsyncComponent, type AsyncComponentLoader, type Component } from 'vue'

const AGAIN_MS = 2000

/** A part of a page whose file comes after the page's own; one that a weak network lost is asked for until it is there. */
export const comesLater = <View extends Component>(loader: AsyncComponentLoader<View>) =>
  defineAsyncComponent({ loader, onError: (_, retry) => void setTimeout(retry, AGAIN_MS) })
