// @vitest-environment node
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { preview } from 'vite'
import { expect, it } from 'vitest'
import { demoBackend } from './plugin'

it('the demo keeps running if a page is loaded while another command builds the app', async () => {
  const outDir = mkdtempSync(`${tmpdir()}/demo-`)
  const { httpServer, close } = await preview({
    configFile: false,
    logLevel: 'silent',
    build: { outDir },
    preview: { port: 0, host: '127.0.0.1' },
    plugins: [demoBackend()],
  })
  // The accept header is needed: the preview server passes other requests on instead of sending
  // the page.
  const open = () =>
    fetch(`http://127.0.0.1:${(httpServer.address() as AddressInfo).port}/`, { headers: { accept: 'text/html' } })
  // There is no index.html yet, so reading it fails and the error goes to `next`.
  expect((await open()).status).toBe(500)
  writeFileSync(`${outDir}/index.html`, '<head></head>')
  // The file is read for each request, so the earlier failure does not last.
  expect((await open()).status).toBe(200)
  await close()
  rmSync(outDir, { recursive: true })
}, 60_000)
