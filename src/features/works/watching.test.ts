/*
 * Checks the player, the post page and their comment panel against a simulated backend. `http` is
 * replaced by a function that records each request in `sent` and answers from `answers`, which a
 * test can change while it runs. Tests open a page through the router, act on the object that the
 * composable returns, and let fake time pass until the requests have settled. Many of them start
 * an action without awaiting it, to see what happens when the user does something else in between.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { http, TransportFailure } from '@/platform/http'
import { currentAddress, givenAddress, router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { actionSheet, modal } from '@/platform/ui'
import { useComments } from './comments/useComments'
import { usePlayer } from './player/usePlayer'
import { usePost } from './post/usePost'

// The spy option keeps the module's real exports, so `TransportFailure` is still the class that
// the code under test knows.
vi.mock('@/platform/http', { spy: true })
// Dialogs and action sheets would wait for a user, so these two are replaced and the rest of the
// module stays real.
vi.mock('@/platform/ui', async (original) => ({ ...(await original<object>()), modal: vi.fn(), actionSheet: vi.fn() }))

type Sent = Record<string, number>
let answers: Record<string, (sent: Sent) => object>
let sent: [string, Sent][]
const sentTo = (name: string) => sent.filter(([path]) => path === name).map(([, data]) => data)
const settle = () => vi.advanceTimersByTimeAsync(200)

// Each test starts an hour later: all tests share the time of the last send, and a panel sends only once per second.
let hour = 0

beforeEach(() => {
  vi.useFakeTimers({ now: ++hour * 3_600_000 })
  storage.clear()
  storage.set('USER_ACCESS_TOKEN', 'token')
  sent = []
  answers = {
    playingPage: ({ videoId }) => ({
      data: { videoInfo: { videoId, state: 2, likeNum: '4' }, authorInfo: { authorId: 9, isFollow: 1 } },
    }),
    // Ids tell where a work came from: page 1 holds 100, 101 and so on, page 2 starts at 200.
    videoList: ({ current, pageSize }) => ({
      data: {
        list: Array.from({ length: pageSize }, (_, at) => ({ videoId: current * 100 + at })),
        pagination: { total: 500 },
      },
    }),
  }
  vi.mocked(http).mockImplementation(async ({ url, data }) => {
    // Requests are known by the part after 'front/video/', such as 'playingPage' or
    // 'comment/list'.
    const path = url.split('front/video/')[1]
    sent.push([path, data as Sent])
    // A path without a prepared answer simply succeeds. An answer with its own `state` replaces
    // the 200, which is how tests simulate refusals.
    return { status: 200, data: { state: 200, ...answers[path]?.(data as Sent) } }
  })
})
afterEach(() => void vi.useRealTimers())

async function open(query: string) {
  // Puts the home page below the player, so a test can see where the user lands when the player
  // closes.
  router.relaunch('/pages/index/index')
  const { result } = onPage(usePlayer, router.navigate(givenAddress(`/extra/svideo/svideoPlay?${query}`))!)
  await settle()
  return result
}

test('after 70 swipes, 50 works are kept, the right one is on screen, and each seen work has counted one view', async () => {
  const player = await open('video_id=1')
  // Goes forward, back, and then through places 1 to 70. That shows 71 different works, some of
  // them more than once, so 71 views are expected.
  for (const place of [1, 0, ...Array.from({ length: 70 }, (_, at) => at + 1)]) {
    player.show(place)
    await settle()
    // The place keeps counting up although old works are dropped, so it is not an index into
    // `cells`.
    expect(player.current.value.place).toBe(place)
    expect(player.current.value.detail?.videoInfo.videoId).toBe(player.current.value.videoId)
  }
  expect(player.cells.value).toHaveLength(50)
  expect(sentTo('updateClickNum')).toHaveLength(71)
  expect(sentTo('videoList').slice(0, 2)).toMatchObject([{ pageSize: 4 }, { current: 2, pageSize: 5 }])
})

test('a list from the home or a topic page loads no further pages, and "不看此作者" opens a different work', async () => {
  // Work 1 is the opened work and also in the stored list. Moving on from it must therefore lead
  // to work 2, not to work 1 again.
  storage.set('saveZhuangXiuVideo', [{ videoId: 1 }, { videoId: 2 }])
  const player = await open('video_id=1&isZhuanTi=1')
  expect([player.cells.value.length, sentTo('videoList')]).toEqual([3, []])
  // The mocked sheet answers 0 at once, which the player takes as "不看此作者".
  vi.mocked(actionSheet).mockResolvedValue(0)
  await player.showMore()
  expect(currentAddress()).toContain('video_id=2&author_id=9')
})

test('a deleted work is skipped; if it is already on screen, a dialog says so and the player closes', async () => {
  const { playingPage } = answers
  let deleted = 100
  // `deleted` is read at each request, so changing it later deletes a work that the player has
  // already listed.
  answers.playingPage = (asked) => (asked.videoId === deleted ? { state: 267, msg: '已删除' } : playingPage(asked))
  vi.mocked(modal).mockClear().mockResolvedValue(true)
  const player = await open('video_id=1')
  // Work 100 is left out, and the places still run from 0 to 3 without a gap.
  expect(player.cells.value.map(({ place, videoId }) => [place, Number(videoId)])).toEqual([
    [0, 1],
    [1, 101],
    [2, 102],
    [3, 103],
  ])
  deleted = 101
  player.show(1)
  // The dialog must wait for the backend's answer, so nothing may appear straight after the swipe.
  expect(modal).not.toHaveBeenCalled()
  await settle()
  expect(modal).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ content: '已删除' }))
  expect(router.current.path).toBe('/pages/index/index')
})

test('a late like counts for the liked work, not the shown one; an outdated "followed" button follows the author', async () => {
  const player = await open('video_id=1')
  const first = player.current.value
  // Not awaited: the swipe to the next work happens while the like is still on its way.
  const liking = player.like(first)
  player.show(1)
  await liking
  // The liked work goes from '4' to 5. The work now on screen keeps its '4'.
  expect([first, player.current.value].map(({ detail }) => detail?.videoInfo.likeNum)).toEqual([5, '4'])

  // The loaded work says that the author is followed, so the button tries to unfollow. This answer
  // says there is nothing to cancel, and the player must then follow the author instead.
  answers.cancelFollow = () => ({ state: 255, msg: '关注信息为空' })
  await player.collect(first)
  expect(sentTo('followAuthor')).toMatchObject([{ authorId: 9 }])
})

test('after a visit to the author’s page, the player shows the new follow state and counts no second view', async () => {
  const player = await open('video_id=1')
  player.goLiveUserCenter(player.current.value)
  await settle()
  answers.playingPage = ({ videoId }) => ({
    data: { videoInfo: { videoId, state: 2 }, authorInfo: { authorId: 9, isFollow: 0 } },
  })
  router.back()
  // The page's show event is fired by hand; it makes the player ask for the follow state again.
  router.current.fire('show')
  await settle()
  expect(player.current.value.detail?.authorInfo.isFollow).toBe(0)
  expect(sentTo('updateClickNum')).toHaveLength(1)
})

test('post comments: one send per second, replies unfold and do not change the count, no duplicate rows', async () => {
  const replyList = [1, 2, 3].map((replyId) => ({ replyId }))
  // The answer is the same for each page, so page 2 brings comment 5 a second time.
  answers['comment/list'] = ({ current }) => ({
    data: { list: [{ commentId: 5, replyList }], pagination: { current, pageSize: 1, total: 2 } },
  })
  answers['comment/publish'] = () => ({ data: { commentId: 6 } })
  answers['comment/reply'] = () => ({ data: { replyId: 4 } })
  const recount = vi.fn()
  const { result: panel } = onPage(() => useComments({ kind: 'post', videoId: 1, recount }))
  // Fills the input and sends it, as a user would, and returns the promise of the send.
  const send = (text: string) => ((panel.input_val.value = text), panel.sendReplyComment(() => {}))
  await settle()

  // The blank text is refused, ' 好 ' is sent with its spaces, and '太快' comes within the same
  // second and is held back.
  for (const text of ['  ', ' 好 ', '太快']) await send(text)
  expect(sentTo('comment/publish')).toMatchObject([{ content: ' 好 ' }])

  await vi.advanceTimersByTimeAsync(1000)
  // The comment just sent has taken the first place, so comment 5 is now second.
  const thread = panel.comments.value[1]
  panel.replyComment(thread, thread.replyList[1])
  await send('同意')
  expect(sentTo('comment/reply')).toMatchObject([{ commentId: 5, parentReplyId: 2 }])
  // Three replies from the backend and the new one make four. The count was raised once, by the
  // comment; the reply did not touch it.
  expect([panel.repliesOf(thread).length, recount.mock.calls]).toEqual([4, [[1]]])

  // The refresh replaces the row objects. The next reply must appear in the new ones.
  panel.replyComment(thread)
  await panel.list.refresh()
  answers['comment/reply'] = () => ({ data: { replyId: 5 } })
  await vi.advanceTimersByTimeAsync(1000)
  await send('还是同意')
  expect(panel.comments.value[1].replyList.at(-1)).toEqual({ replyId: 5 })

  await panel.list.more()
  // The repeated comment 5 must not become a third row.
  expect([panel.repliesOf(thread).length, panel.comments.value.length]).toEqual([3, 2])
})

test('while a comment is being sent, another text can be sent, but not the same one again', async () => {
  const { result: panel } = onPage(() => useComments({ kind: 'player', videoId: 1, recount() {} }))
  await settle()
  // No request ever gets an answer, so each send stays pending until the test ends.
  vi.mocked(http)
    .mockClear()
    .mockReturnValue(new Promise(() => {}))
  for (const text of ['在吗', '在吗', '要两斤']) {
    panel.input_val.value = text
    void panel.sendReplyComment(() => {})
    // A full second passes after each text. The second '在吗' can therefore be held back only
    // because the same text is still being sent, not because of the limit per second.
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(vi.mocked(http).mock.calls.map(([{ data }]) => (data as Sent).content)).toEqual(['在吗', '要两斤'])
})

// The columns are the index of the comment chosen during the send, whether it is answered at once,
// and the text and chosen comment that must be left at the end.
test.each([
  ['answering the same comment again changes nothing', 0, false, '', undefined],
  ['the user can choose another comment, which is kept', 1, false, '', 6],
  ['the same text can be sent to another comment, and both are kept', 1, true, '谢谢', 6],
])('while a reply is being sent, %s', async (_, next, isSent, left, chosen) => {
  answers['comment/list'] = () => ({ data: { list: [{ commentId: 5 }, { commentId: 6 }] } })
  answers['comment/reply'] = () => ({ data: { replyId: 4 } })
  const { result: panel } = onPage(() => useComments({ kind: 'post', videoId: 1, recount() {} }))
  await settle()
  await vi.advanceTimersByTimeAsync(1000)
  panel.replyComment(panel.comments.value[0])
  panel.input_val.value = '谢谢'
  const sending = panel.sendReplyComment(() => {})
  // The first reply is still pending here. When it ends, it may clear the input and the choice
  // only if they still belong to it.
  panel.replyComment(panel.comments.value[next])
  if (isSent) void panel.sendReplyComment(() => {})
  await sending
  expect([panel.input_val.value, panel.replyInfo.value?.commentId]).toEqual([left, chosen])
})

test('a failed comment does not count as sent, even if an earlier comment has the same text', async () => {
  const list: object[] = []
  answers['comment/list'] = () => ({ data: { list: [...list] } })
  answers['comment/publish'] = ({ content }) => {
    // The first send finds an empty list and succeeds; the second finds the stored comment and
    // fails without being stored.
    if (list.length) throw new TransportFailure('no network')
    list.push({ commentId: 6, content, isSelf: 1 })
    return { data: { commentId: 6, content } }
  }
  const recount = vi.fn()
  const { result: panel } = onPage(() => useComments({ kind: 'player', videoId: 1, recount }))
  await settle()
  for (let turn = 0; turn < 2; turn++) {
    await vi.advanceTimersByTimeAsync(1000)
    panel.input_val.value = '好'
    await panel.sendReplyComment(() => {})
  }
  // The text stays in the input for another try, and the count has gone up once. Finding the older
  // '好' in the list must not be taken as proof that the second one arrived.
  expect([panel.input_val.value, recount.mock.calls]).toEqual(['好', [[1]]])
})

test('no comment is posted twice after a lost response; a reply can be deleted while the list reloads', async () => {
  const list = [{ commentId: 5, replyList: [{ replyId: 1 }, { replyId: 2 }] }] as object[]
  answers['comment/list'] = () => ({ data: { list: [...list], pagination: { current: 1, pageSize: 10, total: 2 } } })
  answers['comment/publish'] = ({ content }) => {
    // The comment is stored before the error is thrown, as when the connection breaks after the
    // backend has done its work.
    list.unshift({ commentId: 6, content, isSelf: 1 })
    throw new TransportFailure('no network')
  }
  answers['comment/delReply'] = () => ({})
  const recount = vi.fn()
  const { result: panel } = onPage(() => useComments({ kind: 'player', videoId: 1, recount }))
  await settle()

  await vi.advanceTimersByTimeAsync(1000)
  panel.input_val.value = '很好'
  const sending = panel.sendReplyComment(() => {})
  // Typed while the first comment is on its way. The end of that send must not clear it.
  panel.input_val.value = '下一条'
  await sending
  await settle()
  // The panel finds its comment in the list, so it counts it once and does not send it again.
  expect([sentTo('comment/publish').length, panel.input_val.value, recount.mock.calls]).toEqual([1, '下一条', [[1]]])
  expect(panel.comments.value.map(({ commentId }) => commentId)).toEqual([6, 5])

  const thread = panel.comments.value[1]
  // The list reloads while the question is open, and the user agrees afterwards. The row passed to
  // `delCom` may then be outdated, so the result is read from the current rows.
  vi.mocked(modal).mockImplementationOnce(() => panel.list.reload().then(() => true))
  await panel.delCom(thread, thread.replyList[0])
  // The mocked backend still lists both replies, so the single one left shows that the panel
  // removed the other itself.
  expect(panel.repliesOf(panel.comments.value[1])).toHaveLength(1)
})

test('a post counts one view and shows one dialog about its refusal (审核失败), however often it reloads', async () => {
  // The dialog never gets an answer, so it counts as open during both later reloads. The reset
  // also removes the calls of earlier tests.
  vi.mocked(modal)
    .mockReset()
    .mockReturnValue(new Promise(() => {}))
  const { page, result: post } = onPage(
    usePost,
    router.navigate(givenAddress('/extra/graphic/graphicDetail?video_id=1'))!,
  )
  await settle()
  const renew = () => (page.invalidate(), vi.advanceTimersByTimeAsync(5000))
  await renew()
  await post.collect()
  await settle()
  // The work was requested three times by now: on opening, on the renewal and around the tap on
  // `collect`. The view was still counted once.
  expect([sentTo('playingPage').length, sentTo('updateClickNum').length]).toEqual([3, 1])
  // State 3 is a refused work, with the reason in `remark`. Both renewals receive it, and the
  // second must not open another dialog.
  answers.playingPage = () => ({ data: { videoInfo: { state: 3, remark: '模糊' }, authorInfo: {} } })
  await renew()
  await renew()
  expect(modal).toHaveBeenCalledOnce()
})
