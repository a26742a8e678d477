/*
 * Copies text through the shell's service or, in a browser, the clipboard API with a selected text
 * field as fallback.
 */
import { service } from './shell'

interface Clipboard {
  copyText(text: string): Promise<void>
}

/** Copies without the browser's clipboard, which exists only on secure pages (HTTPS). */
function copyBySelection(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  // Keeps the on-screen keyboard closed.
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  // Removed before the check, so a refusal leaves no field behind.
  field.remove()
  if (!copied) throw new Error('copy refused')
}

export const { copyText } = service<Clipboard>('clipboard', {
  async copyText(text) {
    try {
      await navigator.clipboard.writeText(text)
    } catch {
      copyBySelection(text)
    }
  },
})
