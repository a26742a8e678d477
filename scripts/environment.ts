// The demo and the tests run in the backend's time zone.
process.env.TZ = 'Asia/Shanghai'

/** Only a release gets a deployment's settings. The demo and the tests must never reach a live backend. */
export function removeSettings() {
  for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name]
}
