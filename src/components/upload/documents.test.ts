/*
 * Passes response texts to `readRecognition` and compares the recognised fields, for two-sided
 * documents (type 1) and licences (type 2).
 */
import { expect, test } from 'vitest'
import { readRecognition } from './documents'

const back = (validPeriod: string) => ({ back: { data: { validPeriod } } })

// Unreadable dates are left out, not guessed: `2020` gives no `start`. An end of `长期` sets
// `longTerm`.
test.each([
  [1, { face: { data: { idNumber: '33', name: '陈' } } }, { face: { idNumber: '33', name: '陈' } }],
  [1, back('2019.03.01-2039.03.01'), { back: { start: '2019-03-01', end: '2039-03-01', longTerm: false } }],
  [1, back('2019.03.01-长期'), { back: { start: '2019-03-01', end: '', longTerm: true } }],
  [1, back('看不清'), {}],
  [
    2,
    { validFromDate: '20200105', validToDate: '长期' },
    { licence: { creditCode: '', start: '2020-01-05', longTerm: true } },
  ],
  [
    2,
    { creditCode: '91', validFromDate: '2020', validToDate: '20300105' },
    { licence: { creditCode: '91', longTerm: false } },
  ],
  [2, null, {}],
] as const)('reads a document of type %i from the response %j', (imgType, data, recognised) =>
  expect(readRecognition(imgType, JSON.stringify({ data }))).toEqual(recognised),
)

// `null` is valid JSON, so catching syntax errors alone would not cover it.
test.each(['', '<html>', 'null'])('reads nothing from "%s"', (text) => expect(readRecognition(2, text)).toEqual({}))
