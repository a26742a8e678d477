// @vitest-environment node
import { spawnSync } from 'node:child_process'
import { expect, it } from 'vitest'

it('lint finds an import of a closed area that is written as a relative path', () => {
  const input = "export * from '../wallet/rules'\n"
  // The code comes from stdin, and the file name only tells the rule where it lies:
  // `../wallet/rules` leads from `features/cart/` into another area.
  const { stdout } = spawnSync('npx', ['eslint', '--stdin', '--stdin-filename', 'src/features/cart/rules.ts'], {
    input,
  })
  expect(`${stdout}`).toContain('Write "@/features/wallet/rules"')
}, 60_000)
