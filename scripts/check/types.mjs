import { writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { declarations, sources, unique, withImporters } from './files.mjs'
import { inTurn } from './lock.mjs'
import { CACHE, tool } from './tool.mjs'

const beside = new Set(withImporters(sources.filter((file) => !file.startsWith('src/'))))

/** The app without the demonstration, the journeys, and the unit tests that use them. */
export const appFiles = sources.filter((file) => !beside.has(file))

/** Checks these files and all they import. What an earlier run of the same `name` found out is not worked out again. */
export function checkTypes(name, files, options) {
  const withDemo = files.some((file) => beside.has(file))
  // The areas add to the world's type without importing it.
  const roots = unique(files, withDemo ? ['demo/world.ts', ...declarations(sources)] : declarations(appFiles))
  const config = `${CACHE}/tsconfig.${name}.json`
  const settings = {
    extends: resolve('tsconfig.json'),
    compilerOptions: { incremental: true, tsBuildInfoFile: `${name}.tsbuildinfo` },
    include: [],
    files: roots.map((file) => resolve(file)),
  }
  const env = { NODE_OPTIONS: '--max-old-space-size=4096 --max-semi-space-size=64' }
  return inTurn(config, () => {
    writeFileSync(config, JSON.stringify(settings))
    return inTurn('types', () => tool('vue-tsc', ['--project', config], { env, ...options }))
  })
}
