import { usePage } from '@/platform/page'
import { modal } from '@/platform/ui'
import { $back } from './navigation'

const QUESTION = {
  title: '确定要退出编辑？',
  content: '退出后编辑过的内容将不保存',
  confirmText: '是',
  cancelText: '否',
}

/**
 * Asks before the user goes back from a form with unsaved changes, but not after a submit with `page.leave()`. Call
 * the returned function before the form closes in another way: it asks if needed, and returns whether to go on.
 * `const { isChanged, markSaved } = useChanges(() => form); useUnsavedWarning(isChanged)`
 */
export function useUnsavedWarning(wouldLose: (from: 'user' | 'code') => boolean, texts: Partial<typeof QUESTION> = {}) {
  const page = usePage()
  const ask = () => modal({ page, ...QUESTION, ...texts })
  // Stays true until the page is shown again: going back from a login page may ask for several hidden forms in turn.
  let isAgreed = false
  page.on('show', () => void (isAgreed = false))

  async function askToLeave() {
    isAgreed = await ask()
    if (isAgreed) $back()
  }
  page.on('back', (from) => {
    if (isAgreed || page.done || !wouldLose(from)) return
    void askToLeave()
    return true
  })

  return async () => !wouldLose('code') || ask()
}

/** Tells whether a form has unsaved changes. `contents` returns undefined until the form has loaded. */
export function useChanges(contents: () => unknown) {
  const page = usePage()
  let kept: string | undefined
  // Form fields turn numbers into strings, so 5 and "5" count as equal.
  const text = () => JSON.stringify(contents(), (_, value) => (typeof value === 'number' ? String(value) : value))
  // Until the first touch, loads may still fill in the form. A form that was restored after a reload was never saved.
  const note = () => void (kept ??= page.formRestored ? '' : text())
  const listen = () => page.scroller?.addEventListener('pointerdown', note, { capture: true, passive: true })
  listen()
  page.on('show', listen)

  const isChanged = () => (page.formRestored || kept !== undefined) && kept !== text()
  return { isChanged, markSaved: () => void (kept = text()) }
}
