// @vitest-environment node
import { expect, test } from 'vitest'
import { routeTable } from './routes'

const calls = import.meta.glob<string>(['../src/api/*/**/*.ts', '!**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})
/**
 * Raw text, like the calls above: the test looks for the tie between the types in the source and
 * runs none of it.
 */
const answers = import.meta.glob<string>('./api/**/*.ts', { eager: true, query: '?raw', import: 'default' })

test('every file of calls in src/api has a file of handlers in demo/api, checked by its types', () => {
  // Turns '../src/api/promotion/front/coupon.ts' into 'promotion/front/coupon', the name under
  // which its twin is looked up.
  const names = Object.keys(calls)
    .filter((file) => /from '(@\/api|[./]+)\/call'/.test(calls[file]))
    .map((file) => file.slice('../src/api/'.length, -'.ts'.length))
  // A missing twin counts as empty text, so it is listed as not tied instead of throwing.
  const isTied = (name: string, twin = answers[`./api/${name}.ts`] ?? '') =>
    twin.includes(`import type * as calls from '@/api/${name}'`) && /satisfies Answers<.*typeof calls/.test(twin)
  // Without a known name in the list, a filter that matches nothing would let the next check pass.
  expect(names).toContain('promotion/front/coupon')
  expect(names.filter((name) => !isTied(name))).toEqual([])
})

test('declaring a route twice throws, even if the slashes differ', () => {
  const files = { one: { default: { 'GET v3/a/b': () => 1 } }, two: { untyped: { 'GET /v3//a/b': () => 2 } } }
  expect(() => routeTable(files)).toThrow('GET v3/a/b is answered twice: in one and in two')
})
