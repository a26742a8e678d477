import { afterAll } from 'vitest'
import './polyfills'

// The page runtime writes the address after a pause. 'pagehide' makes it write before the test's window closes.
afterAll(() => void globalThis.dispatchEvent?.(new Event('pagehide')))
