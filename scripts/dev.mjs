/*
 * Starts Vite's development server. `vite` is imported only after the installation, because a
 * static import would fail where it is missing.
 */
import { installPackages } from './install.mjs'

installPackages()
const { createServer } = await import('vite')
const server = await createServer()
await server.listen()
server.printUrls()
