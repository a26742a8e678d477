/*
 * Installs missing packages before it loads `serve.mjs`, which imports `vite` itself, and then
 * serves the app.
 */
import { installPackages } from './install.mjs'

installPackages()
const { serve } = await import('./serve.mjs')
const server = await serve()
server.printUrls()
