/** Adds functions to a service of `window.appShell`, as a native shell would. */
export function offer(service: string, functions: object) {
  const shell = ((window as { appShell?: Record<string, object | undefined> }).appShell ??= {})
  shell[service] = { ...shell[service], ...functions }
}

/** Returns the value of a knob that an area declares and `/demo/` sets, or "" if it is off. */
export const knob = (name: string) =>
  decodeURIComponent(new RegExp(`(?:^|; )demo-${name}=([^;]*)`).exec(document.cookie)?.[1] ?? '')

/** Calls a hook of the demonstration backend, to report what happened in another app. */
export const callHook = (name: string, fields: object) =>
  fetch(`/demo/${name}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(fields),
  })
