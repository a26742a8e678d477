import { expect, test } from 'vitest'
import { paragraphHtml } from './blocks'

test('only the three marks become markup', () => {
  expect(paragraphHtml('<i>&lt; **__甲__** **乙\n丙** __丁__')).toBe(
    '&lt;i&gt;&amp;lt; <b><u>甲</u></b> <b>乙\n丙</b> <u>丁</u>',
  )
})
