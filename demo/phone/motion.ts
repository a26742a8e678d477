/* While the app listens to motion, shows a button that simulates shaking the phone. A real sensor still works. */
const SAMPLE_MS = 350
const listeners = new Set<unknown>()

const sample = (force: number) =>
  dispatchEvent(
    Object.assign(new Event('devicemotion'), { accelerationIncludingGravity: { x: force, y: force, z: 9.8 } }),
  )

const button = Object.assign(document.createElement('button'), {
  textContent: '演示：摇一下手机',
  // The index sets the time: forces 0, 60 and 0 are sent after 0, 350 and 700 ms.
  onclick: () => [0, 60, 0].forEach((force, at) => setTimeout(sample, at * SAMPLE_MS, force)),
})
button.style.cssText =
  'position: fixed; left: 0; top: 50px; z-index: 900; padding: 10px 12px; border-radius: 0 20px 20px 0; font-size: 12px; color: #fff; background: rgb(0 0 0 / 65%)'

for (const [method, change] of [
  ['addEventListener', 'add'],
  ['removeEventListener', 'delete'],
] as const) {
  // Must be read before the assignment below replaces the method, or the wrapper would call
  // itself.
  const own = window[method].bind(window)
  Object.assign(window, {
    [method](type: string, listener: EventListener, options?: EventListenerOptions) {
      own(type, listener, options)
      if (type !== 'devicemotion') return
      // The set holds a repeated listener once, so one removal is enough to hide the button if no
      // other listener is left.
      listeners[change](listener)
      if (listeners.size) document.body.append(button)
      else button.remove()
    },
  })
}

export {}
