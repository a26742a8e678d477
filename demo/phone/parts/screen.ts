const style = `
  .demo-pay { position: fixed; inset: 0; z-index: 9000; display: flex; align-items: flex-end; justify-content: center; background: rgb(0 0 0 / 50%); font-size: 16px }
  .demo-pay div { width: 100%; max-width: 7.5rem; padding: 24px 20px calc(20px + env(safe-area-inset-bottom)); border-radius: 16px 16px 0 0; text-align: center; background: #fff }
  .demo-pay p { margin: 6px 0 20px; font-size: 13px; color: #999 }
  .demo-pay button { display: block; width: 100%; height: 46px; margin-top: 10px; border-radius: 23px; background: #f4f4f4 }
  .demo-pay button:first-of-type { color: #fff; background: #07c160 }`

let close: (() => void) | undefined

/** Another app's question. Resolves to the text of the chosen button: `yes`, "拒绝" or "关闭". */
export function ask(name: string, note: string, yes: string) {
  return new Promise<string>((resolve) => {
    const sheet = document.createElement('section')
    sheet.className = 'demo-pay'
    sheet.innerHTML = `<style>${style}</style><div role="dialog"><b></b><p></p></div>`
    sheet.querySelector('b')!.textContent = name
    sheet.querySelector('p')!.textContent = note
    const answer = (text: string) => {
      close = undefined
      sheet.remove()
      resolve(text)
    }
    for (const text of [yes, '拒绝', '关闭']) {
      const button = Object.assign(document.createElement('button'), { textContent: text, onclick: () => answer(text) })
      sheet.querySelector('div')!.append(button)
    }
    close = () => answer('关闭')
    document.body.append(sheet)
  })
}

/** Another app covers this one, which hears it as on a phone. */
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

// The phone's back key closes the other app, not a page of the app behind it.
addEventListener('popstate', (event) => {
  if (!close) return
  event.stopImmediatePropagation()
  close()
  history.forward()
})
