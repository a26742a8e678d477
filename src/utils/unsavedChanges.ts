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
 * Asks before the user goes back from a form whose contents would be lost. One that has ended by `page.leave()` is
 * filed, and closes unasked. The returned function asks the same for another way out.
 * `const { isChanged, markSaved } = useChanges(() => form); useUnsavedWarning(isChanged)`
 */
export function useUnsavedWarning(wouldLose: (from: 'user' | 'code') => boolean, texts: Partial<typeof QUESTION> = {}) {
  const page = usePage()
  const ask = () => modal({ page, ...QUESTION, ...texts })
  // Holds until he is back on the page: of several forms under a login each asks once.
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

/** Whether the user has changed something since it was last kept. Until the form stands its contents are undefined. */
export function useChanges(contents: () => unknown) {
  const page = usePage()
  let kept: string | undefined
  // A field gives a record's number back as text.
  const text = () => JSON.stringify(contents(), (_, value) => (typeof value === 'number' ? String(value) : value))
  // Up to his first touch, loads may fill in the form. What a reload has brought back was never kept.
  const note = () => void (kept ??= page.formRestored ? '' : text())
  const listen = () => page.scroller?.addEventListener('pointerdown', note, { capture: true, passive: true })
  listen()
  page.on('show', listen)

  const isChanged = () => (page.formRestored || kept !== undefined) && kept !== text()
  return { isChanged, markSaved: () => void (kept = text()) }
}
