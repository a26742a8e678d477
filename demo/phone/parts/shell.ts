/** Hands the app some functions of a service, as a native shell would. */
export function offer(service: string, functions: object) {
  const shell = ((window as { appShell?: Record<string, object | undefined> }).appShell ??= {})
  shell[service] = { ...shell[service], ...functions }
}

/** The value of a knob that an area declares and `/demo/` sets; empty when it is off. */
export const knob = (name: string) =>
  decodeURIComponent(new RegExp(`(?:^|; )demo-${name}=([^;]*)`).exec(document.cookie)?.[1] ?? '')

/** Tells the demonstration backend what happened in another app. */
export const callHook = (name: string, fields: object) =>
  fetch(`/demo/${name}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(fields),
  })
