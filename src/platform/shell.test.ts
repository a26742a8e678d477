import { afterEach, expect, test } from 'vitest'
import { service } from './shell'

afterEach(() => void delete window.appShell)

test('a service of the shell may be an object of a class, and the browser does the rest', () => {
  class Calls {
    #made = 0
    call = undefined
    count() {
      return ++this.#made
    }
  }
  window.appShell = { calls: new Calls() }
  const { count, call } = service('calls', { count: () => -1, call: () => 'browser' })
  expect([count(), count(), call()]).toEqual([1, 2, 'browser'])
})
