// The build does not adapt these styles to older browsers. Chrome before 87 does not know `inset`.
const style = `
  .demo-pay { position: fixed; top: 0; left: 0; width: 100%; height: 100%; z-index: 9000; display: flex; align-items: flex-end; justify-content: center; background: rgb(0 0 0 / 50%); font-size: 16px }
  .demo-pay div { width: 100%; max-width: 7.5rem; padding: 24px 20px calc(20px + env(safe-area-inset-bottom)); border-radius: 16px 16px 0 0; text-align: center; background: #fff }
  .demo-pay p { margin: 6px 0 20px; font-size: 13px; color: #999 }
  .demo-pay button { display: block; width: 100%; height: 46px; margin-top: 10px; border-radius: 23px; background: #f4f4f4 }
  .demo-pay button:first-of-type { color: #fff; background: #07c160 }
  .demo-pay dl { display: grid; grid-template-columns: auto 1fr; gap: 6px 12px; max-height: 55vh; margin: 16px 0; overflow: auto; font-size: 13px; text-align: left; overflow-wrap: anywhere }
  .demo-pay dt { color: #6f6f6f; white-space: nowrap }
  .demo-pay a { color: #1765cc }
  .demo-pay img { max-width: 100%; max-height: 160px }`

let close: (() => void) | undefined

const element = <Tag extends keyof HTMLElementTagNameMap>(tag: Tag, fields: Partial<HTMLElementTagNameMap[Tag]> = {}) =>
  Object.assign(document.createElement(tag), fields)

/** Shows a question of another app. Resolves to the text of the chosen button: `yes`, "拒绝" or "关闭". */
export const ask = (name: string, note: string, yes: string) =>
  open(name, element('p', { textContent: note }), [yes, '拒绝'])

function shown(text: string) {
  if (/^data:image\/|^blob:|^(https?:\/\/[^/]+)?\/img\/|\/v3\/[^?]*poster/i.test(text))
    return element('img', { src: text })
  return /^https?:\/\//.test(text) ? element('a', { href: text, target: '_blank', textContent: text }) : text
}

/** Shows the data that another app has received. Resolves to the chosen one of `buttons`, or "关闭". */
export function show(name: string, handed: object, buttons: string[] = []) {
  const list = element('dl')
  for (const [key, value] of Object.entries(handed)) {
    if (value === undefined || value === '') continue
    const cell = element('dd')
    cell.append(shown(typeof value === 'string' ? value : JSON.stringify(value)))
    list.append(element('dt', { textContent: key }), cell)
  }
  return open(name, list, buttons)
}

function open(name: string, content: Element, buttons: string[]) {
  close?.()
  return new Promise<string>((resolve) => {
    const sheet = document.createElement('section')
    sheet.className = 'demo-pay'
    sheet.innerHTML = `<style>${style}</style><div role="dialog"><b></b></div>`
    sheet.querySelector('b')!.textContent = name
    sheet.querySelector('div')!.append(content)
    const answer = (text: string) => {
      close = undefined
      sheet.remove()
      resolve(text)
    }
    for (const text of [...buttons, '关闭']) {
      const button = element('button', { textContent: text, onclick: () => answer(text) })
      sheet.querySelector('div')!.append(button)
    }
    close = () => answer('关闭')
    document.body.append(sheet)
  })
}

/** Shows another app that consists of web pages, full screen, until it closes itself or the user goes back. */
export function showApp(name: string, src: string) {
  close?.()
  const frame = element('iframe', { name, title: name, src })
  frame.style.cssText =
    'position: fixed; top: 0; left: 0; z-index: 9000; width: 100%; height: 100%; border: 0; background: #fff'
  const closed = new Promise<void>((resolve) => {
    close = () => {
      close = undefined
      frame.remove()
      resolve()
    }
  })
  document.body.append(frame)
  return { closed, close: close! }
}

/** Runs a step in another app. Meanwhile this app's page counts as hidden, as on a phone. */
export async function elsewhere<Result>(run: () => Promise<Result>) {
  Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true })
  document.dispatchEvent(new Event('visibilitychange'))
  try {
    return await run()
  } finally {
    Reflect.deleteProperty(document, 'visibilityState')
    document.dispatchEvent(new Event('visibilitychange'))
  }
}

// "Back" closes the other app, not a page. Ignores events with `places`: `history.forward()` below causes them.
addEventListener('popstate', (event) => {
  if (!close || event.state?.places) return
  event.stopImmediatePropagation()
  close()
  history.forward()
})
