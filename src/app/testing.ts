import { afterAll } from 'vitest'
import './polyfills'

// `platform/page/` writes the address with a delay. 'pagehide' makes it write before the test's window closes.
afterAll(() => void globalThis.dispatchEvent?.(new Event('pagehide')))
