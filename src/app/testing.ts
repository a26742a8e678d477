import { afterAll } from 'vitest'
import './polyfills'

// The page runtime writes the address a little later; a test's window does not live so long.
afterAll(() => void globalThis.dispatchEvent?.(new Event('pagehide')))
