/*
 * Checks the campaign rules and the handling of links: ids from a scanned code, the phases around
 * their exact limits, lists read from JSON text, the host check, and the address that an ad opens.
 * Times are passed in as `now`, so no fake clock is needed.
 */
import { expect, test, vi } from 'vitest'
import { linkCallers, openLink, tapOf } from '@/components/deco/links'
import { sites } from '@/utils/sites'
import { router } from '@/platform/page'
import { parseTime } from '@/utils/countdown'
import { recordIn } from '@/utils/jsonText'
import { isOwnLink } from './links'
import { isSignUpOpen, nextPhase, readIds, textsOf } from './rules'

// `%2C` is an encoded comma, so the scene must be decoded before it is split.
test('the ids of campaign and entry in a scanned code replace those of the query', () => {
  expect(readIds({ scene: '57%2C301', activityId: '1' })).toEqual({ activityId: '57', applicationId: '301' })
  expect(readIds({ scene: '57' }).activityId).toBe('57')
})

/**
 * The two days between the end of sign-up and the start of voting form a phase of their own.
 */
const times = {
  signStartTime: '2026-03-01 00:00:00',
  signEndTime: '2026-03-10 00:00:00',
  voteStartTime: '2026-03-12 00:00:00',
  voteEndTime: '2026-03-20 00:00:00',
}

test.each([
  ['2026-02-01', '距离本场报名开始', false],
  ['2026-03-01', '距离本场报名结束', false],
  ['2026-03-02', '距离本场报名结束', true],
  ['2026-03-10', '距离本场投票开始', false],
  ['2026-03-15', '距离本场投票结束', false],
  ['2026-03-20', '本场投票已结束', false],
])('on %s the countdown says "%s", and applying is possible: %s', (day, caption, isOpen) => {
  // On a limit itself, such as 2026-03-01, the countdown already names the next limit, while
  // signing up is not yet possible.
  expect(nextPhase(times, parseTime(day)).countdownText).toBe(caption)
  expect(isSignUpOpen(times, parseTime(day))).toBe(isOpen)
})

// The cases cover text that isn't JSON, JSON that isn't a list, a list with a number in it, and no
// text.
test.each(['甲,乙', '{"a":1}', '[1]', 'null', null])('%s is not a list of texts and gives an empty list', (text) => {
  expect(textsOf(recordIn(text))).toEqual([])
})

test('a link leads to this app only if its host does, whatever else it contains', () => {
  const [own] = sites.own
  // The leading space must not matter, as links are typed by hand.
  expect(isOwnLink(` http://${own}/market/index`)).toBe(true)
  // Here the own host stands in the path, before an `@` as a user name, and behind a scheme that
  // is no web address. A search in the text would accept the first three.
  for (const link of [`http://a.example/${own}`, `http://${own}@a.example/`, `javascript://${own}/`, 'http'])
    expect(isOwnLink(link), link).toBe(false)
})

test('an ad opens the village market by its own `indexMark`, but neither matchmaking nor jobs', () => {
  const navigate = vi.spyOn(router, 'navigate').mockReturnValue(null)
  // The ad and its area have different marks, so the expected query shows which one is used. The
  // result lacks the first underscore: `a_b_c` becomes `ab_c`.
  const info = { indexMark: 'a_b_c', showLevel: 2, decoVillageMarketAreaList: [{ decoId: 9, indexMark: 'x' }] }
  for (const url_type of ['zozorazor', 'zhaogong', 'cunxu'])
    openLink(linkCallers.voteAd, tapOf({ url_type, info }), { needLogin() {} })
  // The outer list must match in length too, so exactly one of the three taps navigates.
  expect(navigate.mock.calls).toMatchObject([[{ query: { indexMark: 'ab_c', decoId: 9, showLevel: 2, type: 2 } }]])
})
