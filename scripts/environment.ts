// The demo and the tests run in the backend's time zone.
process.env.TZ = 'Asia/Shanghai'

/** Removes the deployment's settings, so that the demo and the tests never reach a live backend. */
export function removeSettings() {
  for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name]
}
