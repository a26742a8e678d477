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
  /** Names what is meant, above the text: a list may have moved under the finger. */
  about?: string
  content?: string
  showCancel?: boolean
  confirmText?: string
  cancelText?: string
  confirmColor?: string
  /** The question ends with this page, unanswered. */
  page?: Page
}

interface Notice {
  title: string
  text: string
}

interface Question {
  /** A modal's yes or no, a sheet's position. */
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
/** The indicators under way; the newest is the one on screen. */
export const indicators = shallowReactive<{ text: string; mask: boolean }[]>([])
export const question = shallowRef<Modal | Sheet | null>(null)
/** What has come in while the member does something else; a tap goes there, if it leads anywhere. */
export const shownNews = shallowRef<{ text: string; open?: () => void } | null>(null)
export const shownNotice = shallowRef<Notice | null>(null)

let toastTimer: ReturnType<typeof setTimeout> | undefined
let toastEnds = 0
/** Milliseconds that the toast on screen still has. */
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

/** Shows the loading indicator until the returned function is called; each call ends only its own. */
export function loading(text = '', { mask = true } = {}): () => void {
  const indicator = { text, mask }
  indicators.push(indicator)
  return () => {
    const at = indicators.indexOf(indicator)
    if (at >= 0) indicators.splice(at, 1)
  }
}

/** Explains at the top of the screen what the system is asking the user; stays until the returned function is called. */
export function notice(content: Notice): () => void {
  shownNotice.value = content
  return () => {
    if (shownNotice.value === content) shownNotice.value = null
  }
}

/** Questions are asked one at a time; the user's "back" answers with `refusal`. */
function ask<T>(make: (answer: (value: T) => void) => Modal | Sheet, refusal: T, page?: Page): Promise<T> {
  return new Promise((resolve) => {
    const show = () => {
      // What was said before must not lie on the question.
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

/** Resolves to whether the user confirmed. */
export const modal = ({ page, ...options }: ModalOptions) =>
  ask<boolean>((answer) => ({ kind: 'modal', showCancel: true, ...options, answer }), false, page)

/** Resolves to the position of the chosen item, -1 when none was chosen. */
export const actionSheet = (items: string[], { title = '', cancelText = '取消' } = {}) =>
  ask<number>((answer) => ({ kind: 'sheet', items, title, cancelText, answer }), -1)

/** Nobody is left to answer: neither what is asked nor what waits to be. */
export function refuseQuestions() {
  while (question.value) question.value.answer(question.value.kind === 'sheet' ? -1 : false)
}
