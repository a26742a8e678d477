import { shallowReactive, shallowRef } from 'vue'
import type { Page } from '../page/page'
import { addLayer, restTaps } from './layers'

interface Toast {
  text: string
  icon: 'none' | 'success' | 'error'
  mask: boolean
}

export interface ModalOptions {
  title?: string
  /** Name of the record that the dialog is about, shown above the text: the user may have tapped the wrong row. */
  about?: string
  content?: string
  showCancel?: boolean
  confirmText?: string
  cancelText?: string
  confirmColor?: string
  /** The dialog is cancelled when this page closes. */
  page?: Page
}

interface Notice {
  title: string
  text: string
}

interface Question {
  /** True or false for a modal, the chosen position for a sheet. */
  answer(value: boolean | number): void
}

interface Modal extends ModalOptions, Question {
  kind: 'modal'
}

interface Sheet extends Question {
  kind: 'sheet'
  title?: string
  items: string[]
  cancelText: string
}

export const shownToast = shallowRef<Toast | null>(null)
/** Running loading indicators. The newest is visible. */
export const indicators = shallowReactive<{ text: string; mask: boolean }[]>([])
export const question = shallowRef<Modal | Sheet | null>(null)
/** A message that arrived while the user does something else. A tap on it runs `open`. */
export const shownNews = shallowRef<{ text: string; open?: () => void } | null>(null)
export const shownNotice = shallowRef<Notice | null>(null)

let toastTimer: ReturnType<typeof setTimeout> | undefined
let toastEnds = 0
/** Returns the milliseconds until the current toast disappears. */
export const toastLeft = () => Math.max(0, toastEnds - Date.now())
const waiting: (() => void)[] = []

export function toast(
  text: string | undefined,
  { duration = 1500, mask = false, icon = 'none' as Toast['icon'] } = {},
) {
  if (!text) return
  clearTimeout(toastTimer)
  shownToast.value = { text, icon, mask }
  toastEnds = Date.now() + duration
  toastTimer = setTimeout(() => (shownToast.value = null), duration)
}

const NEWS_MS = 6000

export function announce(text: string, open?: () => void) {
  const news = { text, open }
  shownNews.value = news
  setTimeout(() => shownNews.value === news && (shownNews.value = null), NEWS_MS)
}

/** Shows a loading indicator. The returned function removes it, but not those of other calls. */
export function loading(text = '', { mask = true } = {}): () => void {
  const indicator = { text, mask }
  indicators.push(indicator)
  return () => {
    const at = indicators.indexOf(indicator)
    if (at >= 0) indicators.splice(at, 1)
  }
}

/** Shows an explanation above the page while the system asks for a permission. The returned function removes it. */
export function notice(content: Notice): () => void {
  shownNotice.value = content
  return () => {
    if (shownNotice.value === content) shownNotice.value = null
  }
}

/** Shows dialogs one after another. The user's "back" answers with `refusal`. */
function ask<T>(make: (answer: (value: T) => void) => Modal | Sheet, refusal: T, page?: Page): Promise<T> {
  return new Promise((resolve) => {
    const show = () => {
      // An earlier toast must not cover the dialog.
      shownToast.value = null
      const refuse = () => answer(refusal)
      const ends = [addLayer({ page: null, close: refuse }), page?.on('unload', refuse)]
      const answer = (value: T) => {
        ends.forEach((end) => end?.())
        question.value = null
        resolve(value)
        waiting.shift()?.()
      }
      question.value = make(answer)
      if (question.value.kind === 'sheet') restTaps()
    }
    if (question.value) waiting.push(show)
    else show()
  })
}

/** Shows a dialog. Resolves to whether the user has confirmed it. */
export const modal = ({ page, ...options }: ModalOptions) =>
  ask<boolean>((answer) => ({ kind: 'modal', showCancel: true, ...options, answer }), false, page)

/** Shows a list of actions. Resolves to the position of the chosen one, or to -1. */
export const actionSheet = (items: string[], { title = '', cancelText = '取消' } = {}) =>
  ask<number>((answer) => ({ kind: 'sheet', items, title, cancelText, answer }), -1)

/** Cancels the open dialog and all waiting ones, after another browser tab has signed the member out. */
export function refuseQuestions() {
  while (question.value) question.value.answer(question.value.kind === 'sheet' ? -1 : false)
}
