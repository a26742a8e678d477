import { usePage } from '@/platform/page'
import { modal } from '@/platform/ui'
import { $back } from '@/utils/navigation'

/** Asks before a form is left whose contents the seller has changed, until the returned function says that it is sent. */
export function useLeavingQuestion(contents: () => unknown) {
  const page = usePage()
  let found: string | undefined
  const text = () => JSON.stringify(contents())
  // Up to his first touch, loads may fill in the form.
  const note = () => void (found ??= text())
  page.on('show', () => page.scroller?.addEventListener('pointerdown', note, { capture: true, passive: true }))

  async function ask() {
    const content = '退出后编辑过的内容将不保存'
    const isLeft = await modal({ title: '确定要退出编辑？', content, confirmText: '是', cancelText: '否' })
    if (isLeft && !page.closed) $back()
  }
  page.on('back', (from) => {
    if (from === 'code' || found === undefined || found === text()) return
    void ask()
    return true
  })

  return () => void (found = undefined)
}
