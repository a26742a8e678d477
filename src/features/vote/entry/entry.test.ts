/*
 * Checks the rules for voting and for watching the video, with the API modules mocked so that each
 * test decides what the backend answers, refuses or loses. The state functions are called directly
 * with data from `info`, while the composables run inside `onPage`, which gives them a page. Mocks
 * and storage are shared, so both are reset before each test, and member 88 is stored again.
 */
import { createHash } from 'node:crypto'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { userVoteAddNew, userVoteBrowseVideo } from '@/api/school/front/userVote'
import { voteApplicationGetVoteInfo } from '@/api/school/front/voteApplication'
import { TransportFailure } from '@/platform/http'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { useVisit } from '../visit'
import { useVoting } from './useVoting'
import { useWatching } from './useWatching'
import { afterVote, ballotsOf, buildVoteState, checkboxChange } from './voteState'
import { signOf } from './watchRule'

vi.mock('@/api/school/front/userVote')
vi.mock('@/api/school/front/voteApplication')

/**
 * A timer callback runs after the pending promise callbacks, so mocked calls that have already
 * been answered are processed by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))
/**
 * Each argument is the number of votes left for one award. `info(1, 0, 2)` gives the awards 1, 2
 * and 3 with the candidates 11, 12 and 13. Each has 10 votes, while the entry's total stays 30
 * whatever is passed.
 */
const info = (...left: number[]) => ({
  rankNum: 4,
  voteNum: 30,
  rewardList: left.map((myLeftVoteNum, at) => ({
    rewardId: at + 1,
    rewardName: '奖',
    candidateId: at + 11,
    candidateName: '甲',
    voteNum: 10,
    myLeftVoteNum,
  })),
})

beforeEach(() => {
  // A reset also drops answers queued with the `Once` methods, so one that a test did not use
  // cannot reach the next test.
  vi.resetAllMocks()
  storage.clear()
  storage.set('USER_INFO', { memberId: 88 })
})

describe('choosing awards', () => {
  test('"all" also ticks an award without votes left, but no vote is sent for it', () => {
    const state = checkboxChange(buildVoteState(info(1, 0, 2), false), 'all')
    expect(state.rewardList.map(({ checked }) => checked)).toEqual([true, true, true])
    expect(ballotsOf(state).map(({ rewardId }) => rewardId)).toEqual([1, 3])
  })

  test('the "all" box ignores awards without votes left when the page loads, but needs their ticks after a tap', () => {
    const built = buildVoteState(info(1, 0), true)
    expect(built.checkedAll).toBe(true)
    // The number is a position, not a `rewardId`: 1 means the second award, which has no votes
    // left. The tap changes nothing, so the very same object comes back.
    expect(checkboxChange(built, 1)).toBe(built)
    expect(checkboxChange(checkboxChange(built, 0), 0).checkedAll).toBe(false)
  })

  test('after a vote, the app’s own counts stay, while rank and votes left come from the backend', () => {
    const voted = afterVote(buildVoteState(info(1, 0, 1), true))
    expect(voted.disabledCheckedAll).toBe(true)
    // Voting for awards 1 and 3 raised the total from 30 to 32 and their counts from 10 to 11. The
    // response still says 30 and 10, and these older figures must not win. Its 5 votes left for
    // award 3 make voting possible again.
    const state = buildVoteState({ ...info(0, 0, 5), rankNum: 3 }, true, voted)
    expect(state).toMatchObject({ voteNum: 32, rankNum: 3, disabledCheckedAll: false })
    expect(state.rewardList.map(({ voteNum }) => voteNum)).toEqual([11, 10, 11])
  })
})

const lost = () => Promise.reject(new TransportFailure('no network'))

async function openVoting() {
  vi.mocked(voteApplicationGetVoteInfo).mockResolvedValue({ code: 200, data: info(2, 2) })
  const { result: voting, close } = onPage(() => useVoting({ activityId: 57, applicationId: 301 }, () => true))
  // Both awards start ticked, so the tap at position 1 unticks the second one and leaves a ballot
  // for award 1 only.
  await voting.reset()
  voting.tick(1)
  return { voting, close }
}

test('two taps send one vote; after a refusal, counts and ticks are reset to the backend’s data', async () => {
  const { voting, close } = await openVoting()
  vi.mocked(userVoteAddNew).mockResolvedValue({ code: 256, msg: '票已投完', data: null })
  vi.mocked(voteApplicationGetVoteInfo).mockResolvedValue({ code: 200, data: { ...info(0, 1), voteNum: 77 } })
  await Promise.all([voting.onVoteSubmit(), voting.onVoteSubmit()])
  expect(userVoteAddNew).toHaveBeenCalledOnce()
  expect(voting.message.value?.text).toBe('票已投完')
  // The second award was unticked before the vote. Its tick is back because a refusal calls
  // `reset()`, which keeps nothing of the old state.
  expect(voting.voteInfo.data).toMatchObject({ voteNum: 77, rewardList: [{}, { checked: true }] })
  close()
})

test('a vote that counted without a response is not sent again, even if the check after it failed too', async () => {
  const { voting, close } = await openVoting()
  vi.mocked(userVoteAddNew).mockImplementation(lost)
  vi.mocked(voteApplicationGetVoteInfo).mockImplementation(lost)
  await voting.onVoteSubmit()
  expect(voting.message.value).toBeUndefined()
  // The page may load the new counts before the next tap.
  vi.mocked(voteApplicationGetVoteInfo).mockResolvedValue({ code: 200, data: info(1, 2) })
  // The page now shows 1 and 2 votes left, but `leftBefore` still holds 2 and 2, because it is not
  // replaced while the outcome is unknown. This difference tells the next tap that the first vote
  // has counted.
  await voting.voteInfo.reload()
  await voting.onVoteSubmit()
  expect(userVoteAddNew).toHaveBeenCalledOnce()
  expect(voting.message.value?.text).toBe('上次投票已成功')
  close()
})

test('in a normal browser, a member counts as logged in even if the link wrongly names a host app', async () => {
  vi.useFakeTimers()
  // Drop the frame that asks the host app to install its bridge.
  vi.spyOn(document.documentElement, 'append').mockImplementation(() => {})
  storage.set('PAGE_SOURCE', { platform: 'dravix' })
  storage.set('USER_ACCESS_TOKEN', 't')
  const tapped = onPage(useVisit).result.isMember()
  await vi.advanceTimersByTimeAsync(3000)
  // Later tests wait with `settled`, whose timer would never fire on the fake clock.
  vi.useRealTimers()
  expect(await tapped).toBe(true)
})

describe('watching the video before a vote', () => {
  function watch(isBrowseVote = 1) {
    const { page, result: watching } = onPage(() => useWatching(301))
    watching.takeRule({ isBrowseVote, votePlayTime: 15 })
    return { page, ...watching, ...watching.listeners }
  }
  const reported = () => vi.mocked(userVoteBrowseVideo).mock.calls.map(([sent]) => sent.browseTime)

  test('a video shorter than required must be watched to its end; the report is repeated until it arrives', async () => {
    // The first call, the report of the start, never ends. The second, which says that enough was
    // watched, gets lost.
    vi.mocked(userVoteBrowseVideo)
      .mockReturnValueOnce(new Promise(() => {}))
      .mockImplementationOnce(lost)
    const player = watch()
    player.time(10)
    expect(player.tip()).toContain('满15秒')
    // 10.4 is rounded down to 10, which is less than the required 15, so the goal becomes 10. The
    // time 10.1 then reaches it.
    player.duration(10.4)
    expect(player.tip()).toContain('观看完视频')
    void player.play()
    player.time(10.1)
    expect(player.tip()).toBeUndefined()
    await settled()
    player.page.renew()
    // The 0 comes from the start of playing. The others name the required 15 seconds, although the
    // video has only 10: one was lost, the other follows when the page is renewed.
    expect(reported()).toEqual([0, 15, 15])
  })

  test('a vote waits for the running watch report, and a lost report is repeated before it', async () => {
    const { page, time, reported: ended } = watch()
    vi.mocked(voteApplicationGetVoteInfo).mockResolvedValue({ code: 200, data: info(2) })
    const ids = { activityId: 57, applicationId: 301 }
    // Both composables get the same page, as they do in `useEntry`.
    const { result: voting } = onPage(() => useVoting(ids, () => true, ended), page)
    await voting.reset()
    let lose = () => {}
    vi.mocked(userVoteBrowseVideo).mockReturnValueOnce(
      new Promise((_, reject) => (lose = () => reject(new TransportFailure('no network')))),
    )
    time(15)
    const voted = voting.onVoteSubmit()
    // Gives the vote time to go out, so the next check would notice if it did not wait for the
    // report.
    await settled()
    expect(userVoteAddNew).not.toHaveBeenCalled()
    lose()
    await voted
    expect(reported()).toEqual([15, 15])
    expect(userVoteAddNew).toHaveBeenCalledOnce()
  })

  test('nothing is reported for a guest, or if the campaign does not require watching', async () => {
    expect(watch(0).tip()).toBeUndefined()
    await watch(0).play()
    storage.remove('USER_INFO')
    await watch().play()
    expect(reported()).toEqual([])
  })

  test('the signature covers the sorted fields, with the key before and after them', () => {
    // Each name is directly followed by its value. `browseTime` must appear although its value is
    // 0.
    const text = 'KapplicationId301browseTime0memberId88timestamp1700K'
    expect(signOf({ timestamp: '1700', memberId: 88, applicationId: '301', browseTime: 0 }, 'K')).toBe(
      createHash('md5').update(text).digest('hex'),
    )
  })
})
