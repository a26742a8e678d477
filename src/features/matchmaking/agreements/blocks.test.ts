/*
 * Checks `paragraphHtml` with one string that mixes tags, an entity, nested marks and a line
 * break.
 */
import { expect, test } from 'vitest'
import { paragraphHtml } from './blocks'

test('only **bold**, __underlined__ and both combined become HTML; all other markup is escaped', () => {
  expect(paragraphHtml('<i>&lt; **__甲__** **乙\n丙** __丁__')).toBe(
    '&lt;i&gt;&amp;lt; <b><u>甲</u></b> <b>乙\n丙</b> <u>丁</u>',
  )
})
