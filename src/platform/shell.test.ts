/*
 * Checks that `service` merges a shell's class instance with the browser's version.
 */
import { afterEach, expect, test } from 'vitest'
import { service } from './shell'

afterEach(() => void delete window.appShell)

test('a shell service may be a class instance, and the browser provides what it lacks', () => {
  class Calls {
    #made = 0
    call = undefined
    count() {
      return ++this.#made
    }
  }
  window.appShell = { calls: new Calls() }
  // `count` is called without its object, so reading `#made` works only because `service` binds
  // it.
  const { count, call } = service('calls', { count: () => -1, call: () => 'browser' })
  expect([count(), count(), call()]).toEqual([1, 2, 'browser'])
})
