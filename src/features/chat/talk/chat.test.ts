/*
 * Runs the buyer's chat, the shop's chat and the message centre against a fake socket, a fake
 * `fetch` and a fake clock. A test sets `responses`, opens a page with `open` or `onPage`, plays
 * server events with `receive` and reads what the page sent with `emitted`. All state is shared at
 * module level and reset before each test. Most of the cases are about messages that are unsent,
 * unanswered or delivered twice.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatMessage } from '@/api/helpdesk/front/chat'
import * as files from '@/api/oss/common'
import * as media from '@/platform/media'
import { owner } from '@/platform/owner'
import { router, type Query } from '@/platform/page'
import { Page } from '@/platform/page/page'
import { onPage } from '@/platform/page/testing'
import { storage } from '@/platform/storage'
import { question, shownToast } from '@/platform/ui'
import { session, useStore } from '@/store'
import { Format } from '@/utils/dates'
import { useMessageCentre } from '../centre/useMessageCentre'
import { addressSaying, goodsSaying, textSaying } from '../content'
import { rowsOf } from './conversation'
import { useBuyerChat } from './useBuyerChat'
import type { Chat } from './useConversation'
import { useSellerChat } from './useSellerChat'
import { renewStores } from '@/store/define'

interface FakeSocket {
  /**
   * Handlers are kept in the order of registration, and a test calls them itself through
   * `receive`.
   */
  handlers: [event: string, run: (payload?: unknown) => void][]
  emitted: [event: string, payload: Record<string, unknown>][]
  closed: boolean
}
/**
 * `vi.mock` is moved above the imports, so the array that its factory uses has to be hoisted as
 * well.
 */
const sockets = vi.hoisted(() => [] as FakeSocket[])
vi.mock('socket.io-client', () => ({
  io() {
    const socket: FakeSocket = { handlers: [], emitted: [], closed: false }
    sockets.push(socket)
    let isUp = false
    return {
      on: (event: string, run: () => void) => socket.handlers.push([event, run]),
      // `isUp` belongs to the socket, not to one handler: after one `once` handler has run, the
      // others of this socket do nothing.
      once: (event: string, run: () => void) => socket.handlers.push([event, () => isUp || ((isUp = true), run())]),
      emit: (...event: FakeSocket['emitted'][0]) => socket.emitted.push(event),
      off() {},
      close: () => (socket.closed = true),
    }
  },
}))
/**
 * Reads only the newest socket. Events sent by an earlier page or before a new login are not
 * included.
 */
const emitted = (event: string) =>
  sockets.at(-1)!.emitted.flatMap(([name, payload]) => (name === event ? [payload] : []))
/**
 * Plays an event on the newest socket only. Handlers are copied first, so one that is added during
 * the event does not run for it.
 */
const receive = (event: string, payload?: unknown) =>
  [...sockets.at(-1)!.handlers].forEach(([name, run]) => name === event && run(payload))

// With `spy`, the modules keep their real code, and a single test can replace one function.
vi.mock('@/api/oss/common', { spy: true })
vi.mock('@/platform/media', { spy: true })

vi.useFakeTimers()
/**
 * Advances the clock by 400 ms and lets promises finish on the way. That is enough for the stubbed
 * requests, while the retries that the tests wait for get several seconds more.
 */
const settle = () => vi.advanceTimersByTimeAsync(400)
vi.spyOn(router, 'navigate').mockReturnValue(null)
// The pages here are created directly and not by the router, so each of them is declared to be the
// top page.
vi.spyOn(Page.prototype, 'isTop', 'get').mockReturnValue(true)

/** Responses by the last part of the path. `null` is a refusal; without an entry, the network fails. */
let responses: Record<string, unknown>
const requested: string[] = []
// The response is picked when the request starts. Changing `responses` afterwards affects only
// later requests.
vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
  const name = url.split('?')[0].split('/').at(-1)!
  requested.push(name)
  let data = responses[name]
  if (data === undefined) throw new Error('no network')
  // A request that names a `msgId` asks for older history, so only messages with a smaller id are
  // returned, as from a server that pages backwards.
  const before = /msgId=(\d+)/.exec(String(body))
  if (before) data = (data as ChatMessage[]).filter(({ msgId }) => Number(msgId) < Number(before[1]))
  return new Response(JSON.stringify({ state: data === null ? 255 : 200, data }))
})

function signIn(memberId: number) {
  storage.set('USER_ACCESS_TOKEN', `token${memberId}`)
  useStore().setUserCenterData({ memberId })
}

beforeEach(() => {
  // Pages of the previous test may still be open. Their retries and timeouts must not run into the
  // next test.
  vi.clearAllTimers()
  storage.clear()
  // Sign out first, because the same member's unsent messages would stay for the next test.
  for (const name of [undefined, 7]) owner.become(name)
  renewStores()
  signIn(7)
  // The arrays are emptied in place, because the mocks and helpers hold references to them.
  sockets.length = requested.length = 0
  // By default the member is known and the history is empty. Paths without an entry, such as
  // `detail` and `storeList`, fail like a broken network.
  responses = { getInfo: { memberId: 7 }, unReadMsgNum: 0, msgLog: [] }
})

/**
 * `more` is spread last, so a test can override any field. The ids 51 and 7 have to match the room
 * in `join`.
 */
const fromShop = (msgId: number, more: Partial<ChatMessage> = {}): ChatMessage => ({
  ...{ msgId, msgType: '1', msgContent: '{"content":"好"}', addTime: '2026-03-10 10:00:00', msgState: 1 },
  ...{ sendUserType: 'vendor', sendUserId: 51, userType: 2, ...more },
})
const fromMember = (msgId: number, more: Partial<ChatMessage> = {}) =>
  fromShop(msgId, { sendUserType: 'member', sendUserId: 7, userType: 1, ...more })
/**
 * Builds the fields of an address card, to be spread into a message. `confirmState` 1 marks a card
 * that the member has confirmed.
 */
const card = (orderSn: string, confirmState = 0) => ({
  msgType: 6,
  msgContent: JSON.stringify({ orderSn }),
  confirmState,
})

/**
 * Opens a chat page and waits for its first requests. `rows` and `ids` are functions, because the
 * list has to be computed anew after each event.
 */
async function open<Opened extends { screen: { chat: Chat } }>(use: () => Opened, query: Query) {
  const { page, result } = onPage(use, new Page('/standard/chat/detail', query))
  await settle()
  const screen: Opened['screen'] = result.screen
  const rows = () => rowsOf(screen.chat.talk)
  return {
    page,
    screen,
    chat: result.screen.chat,
    rows,
    ids: () =>
      rows()
        .map(({ id }) => id)
        .join(),
  }
}

/**
 * Completes a connection: the socket is up and the room is assigned. Tests that need a connection
 * without a room play `connect` alone. Calling it again simulates a reconnect.
 */
function join() {
  receive('connect')
  receive('get_room_info', { userId: 7, chatUserId: 51, chatRole: 'vendor' })
}

test('each message is listed once, including those sent while the connection was down', async () => {
  responses.msgLog = [fromShop(1), fromShop(2, { msgState: 2 })]
  const { ids, rows } = await open(useBuyerChat, { vid: '12' })
  join()
  // Message 1 has `msgState` 1 and is not reported. Only message 2 is marked as read towards the
  // server.
  expect(emitted('read_msg')).toMatchObject([{ msgIds: '2', userId: 7, storeId: '12' }])
  const own = fromMember(3, { msgState: 2 })
  // The batch holds a repeated message, the member's own message twice, an empty payload and a
  // message from a user outside the room. Only message 3 is new.
  for (const message of [fromShop(2), own, own, null, fromShop(9, { sendUserId: 52 })]) receive('get_send_msg', message)
  expect(ids()).toBe('1,2,3')

  responses.msgLog = [fromShop(2), fromMember(3), fromShop(4), fromMember(5)]
  join()
  // Message 5 arrives live while the history that also contains it is still loading, and must be
  // listed once.
  receive('get_send_msg', fromMember(5))
  await settle()
  // The reloaded history also updates known rows: message 3 was unread before and is read now.
  expect([ids(), rows()[2].isRead, emitted('connect_success').length]).toEqual(['1,2,3,4,5', true, 2])
})

test('older pages are added at the top, a failed page is retried, and the time lines stay correct', async () => {
  // The stored goods belong to the opened shop 12, so they appear as the row `main_goods`, even
  // though the history fails.
  useStore().saveChatBaseInfo({ storeId: 12, source: 'goods', showData: { productId: 3 } })
  delete responses.msgLog
  const { chat, ids, rows } = await open(useBuyerChat, { vid: '12' })
  expect(ids()).toBe('main_goods')
  responses.msgLog = [fromShop(3, { addTime: '2026-03-10 10:06:01' })]
  join()
  await settle()
  receive('get_send_msg', fromShop(4, { addTime: '2026-03-11 10:00:00' }))
  // The pages are a failed request, two older messages, an empty page and one more message. The
  // empty page ends the history, so message 0 never appears.
  for (const page of [undefined, [fromShop(1), fromShop(2, { addTime: '2026-03-10 10:03:01' })], [], [fromShop(0)]]) {
    responses.msgLog = page
    void chat.loadHistory()
    await settle()
    expect(chat.state.failed).toBe(!page)
  }
  // The goods row keeps its place between the loaded history and the messages that came in live.
  expect(ids()).toBe('1,2,3,main_goods,4')
  // Message 2 comes 181 seconds after message 1 and gets a time line. Message 3 follows after
  // exactly 180 seconds and gets none, although it had been the first row before the older page
  // came.
  expect(rows().map((row) => row.hasTimeLine)).toEqual([true, true, false, false, false])
})

test('a chat reopens when the host app names other goods for it, but not for each renewed login', async () => {
  const redirect = vi.spyOn(router, 'redirect').mockReturnValue(null)
  // Opens a chat, lets the host app hand over a login with the given fields, and tells whether
  // this very page was redirected. The page is closed at the end, so it cannot react to the next
  // round.
  const reopened = async (given: object) => {
    const { page, close } = onPage(useBuyerChat, new Page('/standard/chat/detail', { vid: '12' }))
    redirect.mockClear()
    useStore().appSetToken(JSON.stringify({ access_token: 'a', refresh_token: 'r', memberId: 7, ...given }))
    await settle()
    close()
    return redirect.mock.calls.some(([to]) => to === page)
  }
  const goods = { storeId: 12, source: 'goods', showData: { productId: 3 } }
  const found = []
  // The rounds run one after the other, because each is compared with the goods left by the one
  // before. Other goods or no goods for shop 12 reopen the chat. The same goods, another shop or a
  // bare login do not.
  for (const given of [goods, goods, { storeId: 12 }, { ...goods, storeId: 13 }, {}]) found.push(await reopened(given))
  expect(found).toEqual([true, false, true, false, false])
})

test('a chat that failed to start sends nothing; a later double tap sends once, when the room is known', async () => {
  delete responses.getInfo
  const { chat } = await open(useBuyerChat, { vid: '0', sourceStoreId: '12' })
  responses.getInfo = { memberId: 7 }
  // This send is refused because the member could not be loaded. After the wait below the chat has
  // started and accepts messages.
  expect(await chat.send(textSaying('在吗'))).toBe(false)
  await settle()
  const taps = [chat.send(textSaying('在吗')), chat.send(textSaying('在吗'))]
  // The second tap is refused while the first is under way.
  expect(await Promise.all(taps)).toEqual([true, false])
  receive('connect')
  // A connection alone is not enough, since the receiver is not known until the room is assigned.
  expect(emitted('send_msg')).toEqual([])
  receive('get_room_info', { userId: 7, chatUserId: 51, chatRole: 'admin' })
  // The repeated room info must not send the waiting message a second time.
  receive('get_room_info', { userId: 7, chatUserId: 51, chatRole: 'admin' })
  expect(emitted('send_msg')).toEqual([
    {
      ...{ sendUserId: 7, receiveUserId: 51, receiveRole: 'admin' },
      ...{ applicationType: 5, sendRole: 'member', receiveStoreId: '0', sourceUrl: 'APP:', sourceStoreId: '12' },
      ...{ msgType: '1', msg: { content: '在吗', sourceStoreId: '12' } },
    },
  ])
})

test('a chat opened without a network loads and connects when it is shown again', async () => {
  // Every request fails, so opening the page lists nothing and creates no socket.
  responses = {}
  const { page, ids } = await open(useBuyerChat, { vid: '12' })
  page.fire('show')
  responses = { getInfo: { memberId: 7 }, unReadMsgNum: 0, msgLog: [fromShop(1)] }
  expect([ids(), sockets.length]).toEqual(['', 0])
  page.fire('show')
  await settle()
  // Showing a chat that already works must not open a second socket.
  page.fire('show')
  await settle()
  expect([ids(), sockets.length]).toEqual(['1', 1])
})

test('after a broken connection, only messages missing in the history are offered for sending again', async () => {
  const { chat, ids } = await open(useBuyerChat, { vid: '12' })
  join()
  const [rice, tea] = [{ productId: 3 }, { productId: 4 }].map(goodsSaying)
  for (const saying of [...['要两斤', '明天<送到', '谢谢'].map(textSaying), rice, tea]) await chat.send(saying)
  receive('get_send_msg', fromMember(1, { msgContent: '{"content":"要两斤"}' }))
  // The echo has the product id as a string while the sent message has a number. They still match,
  // because both are compared as text.
  receive('get_send_msg', fromMember(3, { msgType: '3', msgContent: '{"productId":"4"}' }))
  // The history cannot be loaded after the reconnect, so nothing is known about the unanswered
  // messages and none is called lost yet.
  delete responses.msgLog
  join()
  await settle()
  expect(chat.state.lost).toEqual([])
  responses.msgLog = [fromMember(1), fromMember(2, { msgContent: '{"content":"谢谢"}' }), fromMember(3)]
  await vi.advanceTimersByTimeAsync(5000)
  // The retried history contains "谢谢", and two other messages were echoed before. The remaining
  // two are offered in the order in which they were sent.
  expect([ids(), chat.state.lost]).toEqual(['1,2,3', [textSaying('明天<送到'), rice]])

  await chat.sendAgain(chat.state.lost[0])
  // Five messages were sent at first, and the repeated one makes six. It leaves the lost list at
  // once.
  expect([emitted('send_msg').length, chat.state.lost]).toEqual([6, [rice]])
})

test('a message without an echo is offered for sending again until a late echo arrives', async () => {
  delete responses.msgLog
  const { chat } = await open(useBuyerChat, { vid: '12' })
  join()
  await chat.send(textSaying('在吗'))
  await chat.send(textSaying('要两斤'))
  // The reconnect makes the room unknown again, so the third message waits while the first two
  // remain without an echo.
  receive('connect')
  await chat.send(textSaying('有米吗'))
  expect(emitted('send_msg')).toHaveLength(2)
  expect(chat.state.pending).toEqual(['在吗', '要两斤', '有米吗'].map(textSaying))
  receive('get_room_info', { userId: 7, chatUserId: 51, chatRole: 'vendor' })
  expect(emitted('send_msg')).toMatchObject([{}, {}, { receiveUserId: 51, msg: { content: '有米吗' } }])
  await settle()
  expect(chat.state.lost).toEqual([])
  responses.msgLog = [
    // The same text, but sent long before.
    fromMember(2, { msgContent: '{"content":"在吗"}' }),
    fromMember(3, { msgContent: '{"content":"要两斤"}', addTime: Format(new Date()) }),
  ]
  // The retried history confirms "要两斤" by its recent time. The equal text "在吗" in it is too old to
  // count. "有米吗" went out later and still has time for its echo.
  await vi.advanceTimersByTimeAsync(5000)
  expect(chat.state.lost).toEqual([textSaying('在吗')])
  await vi.advanceTimersByTimeAsync(3000)
  expect(chat.state.lost).toEqual(['在吗', '有米吗'].map(textSaying))
  // A late echo removes the message from both lists, so it is not offered although it has arrived.
  receive('get_send_msg', fromMember(4, { msgContent: '{"content":"有米吗"}' }))
  expect([chat.state.lost, chat.state.pending]).toEqual([[textSaying('在吗')], []])
})

test('a text that the server has masked counts as delivered, also with two open pages of the chat', async () => {
  await open(useBuyerChat, { vid: '12' })
  join()
  const { chat } = await open(useBuyerChat, { vid: '12' })
  join()
  for (const text of ['加微信', '在吗']) await chat.send(textSaying(text))
  // The masked text equals none of the sent ones, so it counts for the first message that is still
  // waiting.
  const masked = fromMember(1, { msgContent: '{"content":"加**"}' })
  // Both pages receive the same echo. If it counted once per page, it would also settle "在吗",
  // which never arrived.
  for (const socket of sockets) socket.handlers.forEach(([event, run]) => event === 'get_send_msg' && run(masked))
  expect(chat.state.pending).toEqual([textSaying('在吗')])
  await vi.advanceTimersByTimeAsync(7000)
  expect(chat.state.lost).toEqual([textSaying('在吗')])
})

test('if no room is assigned in time, messages are sent without one; without an echo they count as lost', async () => {
  responses.msgLog = [fromShop(1)]
  const { chat } = await open(useBuyerChat, { vid: '0' })
  receive('connect')
  await vi.advanceTimersByTimeAsync(4000)
  await chat.send(textSaying('在吗'))
  // A new connection starts the wait for a room again: 4 seconds after it nothing has been sent,
  // although 8 seconds have passed since the first one.
  receive('connect')
  await vi.advanceTimersByTimeAsync(4000)
  expect(emitted('send_msg')).toEqual([])
  await vi.advanceTimersByTimeAsync(1000)
  await chat.send(textSaying('有人吗'))
  responses.msgLog = null
  // The room comes after both messages have gone out without one. It must not send them again, and
  // the refused history cannot confirm them.
  receive('get_room_info', { userId: 7, chatUserId: 51, chatRole: 'admin' })
  await vi.advanceTimersByTimeAsync(7000)
  expect(emitted('send_msg')).toMatchObject(
    ['在吗', '有人吗'].map((content) => ({ sendUserId: undefined, msg: { content } })),
  )
  expect(chat.state.lost).toEqual(['在吗', '有人吗'].map(textSaying))
})

test('while a chat waits for its room, no toast blames the network; closing it reports the unsent message', async () => {
  const { page, chat } = await open(useBuyerChat, { vid: '0' })
  receive('connect')
  await chat.send(textSaying('在吗'))
  await vi.advanceTimersByTimeAsync(2000)
  // Two seconds after sending, the toast says that the chat is connecting. The message stays
  // queued, and only closing the page reports it as unsent.
  expect(shownToast.value?.text).toContain('正在连接')
  page.close()
  expect(shownToast.value?.text).toContain('未发送')
})

test('closing the chat before it has connected reports the unsent message at once, and only once', async () => {
  const { page, chat } = await open(useBuyerChat, { vid: '12' })
  storage.set('USER_ACCESS_TOKEN', 'newer')
  // Showing the page with a newer login makes the chat connect again, so the message below has no
  // connection yet when the page closes.
  page.fire('show')
  const sending = chat.send(textSaying('在吗'))
  page.close()
  expect(shownToast.value?.text).toContain('未发送')
  // The toast is cleared to prove that the pending `send` ends with `false` without a second
  // report.
  shownToast.value = null
  expect([await sending, shownToast.value]).toEqual([false, null])
})

test('a picture that is chosen twice is sent twice', async () => {
  // Both picks return the same file and both uploads the same address, so the two messages are
  // equal.
  vi.spyOn(media, 'pickImages').mockResolvedValue([{ name: 'a.png', path: 'blob:a', size: 1 }])
  vi.spyOn(files, 'upload').mockResolvedValue({ state: 200, msg: '', data: { url: '/a.png' } } as never)
  const { chat } = await open(useBuyerChat, { vid: '12' })
  join()
  await Promise.all([chat.sendPicture('album'), chat.sendPicture('album')])
  // Unlike a double tap on a text, neither of the two calls may be dropped, and both messages
  // leave.
  expect([emitted('send_msg').length, chat.state.lost]).toEqual([2, []])
})

test('unsent text is kept for its conversation and its author only', async () => {
  const { page, chat } = await open(useBuyerChat, { vid: '12' })
  chat.typed.value = '这个米'
  page.close()
  // Opens a new page for each lookup, so the text has to come from what was kept and not from the
  // closed page.
  const found = async (...where: Parameters<typeof open>) => (await open(...where)).chat.typed.value
  expect(await found(useBuyerChat, { vid: '12' })).toBe('这个米')
  expect(await found(useBuyerChat, { vid: '13' })).toBe('')
  // The shop's chat with member 12 has the same number as the buyer's chat with shop 12, but is
  // another conversation.
  expect(await found(useSellerChat, { memberId: '12' })).toBe('')
  owner.become(8)
  expect(await found(useBuyerChat, { vid: '12' })).toBe('')
})

test('messages lost when the chat was closed are offered when it opens again, but not to another member', async () => {
  const byGoods = await open(useBuyerChat, { vid: '12' })
  join()
  await byGoods.chat.send(textSaying('要两斤'))
  await byGoods.chat.send(textSaying('下午来拿'))
  // After this reconnect no room is assigned, so "有米吗" is never sent before the page closes, while
  // the two messages above have only missed their echoes.
  receive('connect')
  await byGoods.chat.send(textSaying('有米吗'))
  byGoods.page.close()

  responses.msgLog = [fromMember(1, { msgContent: '{"content":"要两斤"}', addTime: Format(new Date()) })]
  // The same shop is opened with the query of the message centre. The lost messages belong to the
  // conversation and not to the link.
  const fromList: Query = { vid: '12', sellerStoreId: '12', receiveRole: 'vendor', fromlist: '1' }
  for (const query of [fromList, fromList]) {
    const { page, chat } = await open(useBuyerChat, query)
    join()
    // Opening twice shows that the offer stays until the member decides. Nothing is sent again by
    // itself.
    expect([chat.state.lost, emitted('send_msg')]).toEqual([['下午来拿', '有米吗'].map(textSaying), []])
    page.close()
  }
  expect((await open(useBuyerChat, { vid: '13' })).chat.state.lost).toEqual([])
  owner.become(8)
  expect((await open(useBuyerChat, { vid: '12' })).chat.state.lost).toEqual([])
})

test('a message that arrived after its chat was closed is not offered again, even if the clocks differ', async () => {
  responses.msgLog = [fromShop(1, { addTime: '2020-01-01 10:00:00' })]
  const { page, chat } = await open(useBuyerChat, { vid: '12' })
  join()
  await chat.send(textSaying('要两斤'))
  expect(chat.state.doubted).toEqual([])
  page.close()
  // While the page is open, the message simply waits for its echo. Closing the page ends that wait
  // and leaves its delivery in doubt.
  expect(chat.state.doubted).toEqual([textSaying('要两斤')])
  // The server's time is years behind the device's clock, but a minute after the newest message
  // that was listed when the member sent this one. That has to be enough to recognise it.
  const own = { msgContent: '{"content":"要两斤"}', addTime: '2020-01-01 10:01:00' }
  responses.msgLog = [fromShop(1), fromMember(2, own)]
  const again = await open(useBuyerChat, { vid: '12' })
  join()
  await settle()
  expect([again.chat.state.lost, again.chat.state.pending]).toEqual([[], []])
})

test('two equal messages need two echoes on every page of the chat, and a late echo removes the "lost" line', async () => {
  const below = await open(useBuyerChat, { vid: '12' })
  join()
  const { page, chat } = await open(useBuyerChat, { vid: '12' })
  join()
  const first = fromMember(1, { msgContent: '{"content":"在吗"}', addTime: Format(new Date()) })
  await chat.send(textSaying('在吗'))
  await vi.advanceTimersByTimeAsync(1000)
  await chat.send(textSaying('在吗'))
  // One echo reaches both pages with the same `msgId`, so it settles one of the two equal
  // messages, not both.
  for (const socket of sockets) socket.handlers.forEach(([event, run]) => event === 'get_send_msg' && run(first))
  page.close()

  responses.msgLog = [first]
  const again = await open(useBuyerChat, { vid: '12' })
  join()
  await settle()
  // The page that stayed open and the reopened one must agree on what is lost.
  expect([below, again].map((one) => one.chat.state.lost)).toEqual([[textSaying('在吗')], [textSaying('在吗')]])
  responses.msgLog = [first, { ...first, msgId: 2 }]
  // Only the newest page gets these events, and yet the line has to disappear on the older page
  // too.
  join()
  await settle()
  expect([below, again].map((one) => one.chat.state.lost)).toEqual([[], []])
})

test('a lost message can be dismissed; a lost address card also goes when its order gets a newer card', async () => {
  const { page, chat } = await open(useBuyerChat, { vid: '12' })
  const sayings = [textSaying('不要了'), ...['A', 'B'].map((orderSn) => addressSaying({ orderSn }))]
  // There is no connection here, so all three messages are still unsent when the page closes.
  for (const saying of sayings) await chat.send(saying)
  page.close()
  const next = await open(useBuyerChat, { vid: '12' })
  expect(next.chat.state.lost).toEqual(sayings)
  next.chat.forget(next.chat.state.lost[0])
  join()
  // The shop's new card for order A replaces the lost one for that order. The card for order B is
  // untouched.
  receive('get_send_msg', fromShop(3, card('A')))
  expect(next.chat.state.lost).toEqual([sayings[2]])
})

test('after a new login, an open chat reconnects with that login', async () => {
  const { page, chat } = await open(useBuyerChat, { vid: '12' })
  page.fire('show')
  receive('connect')
  await chat.send(textSaying('在吗'))
  storage.set('USER_ACCESS_TOKEN', 'newer')
  page.fire('show')
  await chat.send(textSaying('还在吗'))
  join()
  // The first socket is closed, and the new one sends both messages, including the one that had
  // waited for a room on the old socket.
  expect([sockets.length, sockets[0].closed, emitted('send_msg').length, chat.state.lost]).toEqual([2, true, 2, []])
})

test('a changed address card is sent once, only for a newly chosen address, and is not confirmed by itself', async () => {
  responses.msgLog = [fromShop(1, card('A')), fromShop(2, card('B'))]
  const { page, screen, rows } = await open(useBuyerChat, { vid: '12' })
  join()
  // This address was left over from another order. Starting a change must discard it, so the next
  // show sends nothing.
  storage.set('chatUpdateAddress', { memberName: '别的订单的' })
  screen.taps.changeAddress(rows()[0])
  page.fire('show')
  expect(emitted('send_msg')).toEqual([])

  receive('get_send_msg', fromShop(5, card('C')))
  storage.set('chatUpdateAddress', { memberName: '大山' })
  page.fire('show')
  // The page is shown twice, but the chosen address is used up by the first time.
  page.fire('show')
  receive('get_send_msg', fromShop(3, card('A')))
  page.fire('show')
  // The changed card goes out in the shop's name, with the shop's user as the sender and the
  // member as the receiver.
  const sent = {
    sendRole: 'vendor',
    sendUserId: 51,
    receiveUserId: 7,
    confirmState: 0,
    msg: { orderSn: 'A', receiverName: '大山' },
  }
  expect(emitted('send_msg')).toMatchObject([sent])
  expect(rows().some((row) => row.isConfirmed)).toBe(false)
  receive('get_send_msg', fromMember(4, card('A', 1)))
  // The rows are in the order 1, 2, 5, 3, 4. The member's confirmation in message 4 marks all
  // cards of order A, while B and C stay open.
  expect(rows().map((row) => row.isConfirmed)).toEqual([true, false, false, true, true])
})

test('only the newest address card of an order can be confirmed, even if it is still being sent', async () => {
  // Has to be spread after `card`, because it replaces the whole `msgContent`, including the order
  // number.
  const to = (receiverAddress: string) => ({ msgContent: JSON.stringify({ orderSn: 'A', receiverAddress }) })
  responses.msgLog = [fromShop(1, { ...card('A'), ...to('旧') }), fromShop(2, card('B'))]
  const { screen, rows } = await open(useBuyerChat, { vid: '12' })
  join()
  const confirmFirst = () => void screen.taps.confirmAddress(rows()[0])
  confirmFirst()
  // A newer card arrives while the question is open. The check therefore has to run again after
  // the answer, or the member would confirm an outdated address.
  receive('get_send_msg', fromShop(3, { ...card('A'), ...to('新') }))
  question.value!.answer(true)
  await settle()
  expect([emitted('send_msg'), shownToast.value?.text]).toEqual([[], '订单信息已更新，请以最新的一条为准'])

  receive('get_send_msg', fromShop(4, { ...card('A'), ...to('旧') }))
  // This card has no echo yet, but it already counts as the newest one, so the first row is
  // refused without a question.
  await screen.chat.send(addressSaying({ orderSn: 'A', receiverAddress: '在路上' }))
  confirmFirst()
  expect(question.value).toBeNull()
  receive('get_send_msg', fromShop(5, { ...card('A'), ...to('在路上') }))
  receive('get_send_msg', fromShop(6, { ...card('A'), ...to('旧') }))
  // The first row can be confirmed again because its content equals that of the newest card,
  // message 6. The contents are compared, not the rows.
  confirmFirst()
  question.value!.answer(true)
  await settle()
  expect(emitted('send_msg').at(-1)).toMatchObject({ confirmState: 1, msg: { receiverAddress: '旧' } })
})

test('an address chosen after a reload of the app still changes the address card', async () => {
  responses.msgLog = [fromShop(1, card('A'))]
  const page = new Page('/standard/chat/detail', { vid: '12' })
  // The address list lies above the chat, as it does when the app is reloaded while the member is
  // choosing an address.
  page.above = new Page('/expackage/address/list', { fromChat: '1' })
  onPage(useBuyerChat, page)
  await settle()
  join()
  // The new page has seen no tap on a card, so the card to change can only come from storage.
  storage.set('saveUpdateAddressMsg', fromShop(1, card('A')))
  storage.set('chatUpdateAddress', { memberName: '大山' })
  page.fire('show')
  await settle()
  expect(emitted('send_msg')).toMatchObject([{ sendRole: 'vendor', msg: { receiverName: '大山' } }])
})

test.each([
  [
    { vid: '12', sellerStoreId: '12', receiveRole: 'vendor' },
    '12',
    [[{ path: '/standard/store/shopHomePage', query: { vid: '12' } }]],
  ],
  [{ vid: '9', receiveRole: 'admin' }, 0, []],
])(
  'a chat opened from the message centre with %o ignores the shop of an earlier chat',
  async (query, storeId, opened) => {
    // Stored data of shop 99 must affect neither the store id nor the goods row of the chat opened
    // below.
    useStore().saveChatBaseInfo({ storeId: 99, source: 'goods', showData: {} })
    const { screen, ids } = await open(useBuyerChat, { ...query, fromlist: '1' } as Query)
    receive('connect')
    // Drops earlier navigation calls, so that only the tap on the avatar is counted.
    vi.mocked(router.navigate).mockClear()
    screen.taps.peerAvatar()
    expect(vi.mocked(router.navigate).mock.calls).toEqual(opened)
    expect([emitted('connect_success')[0].storeId, ids()]).toEqual([storeId, ''])
  },
)

test.each([
  [{ memberId: '7' }, { chatRole: 'member', chatUserId: '7' }, 1],
  [{ memberId: '7', pt_id: '9' }, { chatRole: 'admin', chatUserId: '9' }, 0],
  [{}, { chatRole: 'admin', chatUserId: '', isNeedAssign: 1 }, 0],
])('the shop’s chat with the query %o loads the shop, then connects to %o', async (query, peer, changes) => {
  // The shop's own ids come from this response and are part of the `connect_success` event, so
  // they have to be loaded before the chat connects.
  responses.detail = { storeId: 12, vendorId: 51 }
  await open(useSellerChat, query as Query)
  receive('connect')
  // `pt_id` takes precedence over `memberId`. Without either, the shop asks for customer service
  // to be assigned to it.
  expect(emitted('connect_success')).toEqual([{ applicationType: 3, storeId: 12, userId: 51, role: 'vendor', ...peer }])
  expect(emitted('vendor_change_room')).toHaveLength(changes)
  receive('assign_room_info', { chatUserId: 9 })
  // An assigned partner makes the shop change its room once. The chat with a member has done so
  // already and must not do it again.
  expect(emitted('vendor_change_room')).toHaveLength(1)
})

const PLATFORM = 'Selvaro平台客服'
/**
 * Carries the platform's name in the fields of both kinds of links, to show that a link cannot
 * name a shop after the platform.
 */
const named = { fromlist: '1', vName: PLATFORM, chatName: PLATFORM }

test.each<[string, () => { screen: { chat: Chat } }, Query, string, string]>([
  ['a shop', useBuyerChat, { vid: '12', sourceStoreId: '5', ...named }, '聊天详情', '老梁家果园'],
  ['a shop, after a chat with the platform', useBuyerChat, { vid: '12' }, '聊天详情', '老梁家果园'],
  ['a member', useSellerChat, { memberId: '7', ...named }, `用户 ${PLATFORM}`, `用户 ${PLATFORM}`],
  ['the platform', useBuyerChat, { vid: '9', receiveRole: 'admin', ...named }, PLATFORM, PLATFORM],
])(
  'only a chat with the platform shows the platform’s name, whatever the link says: %s',
  async (_, use, query, unanswered, title) => {
    // Leaves the platform's name in the store, as an earlier chat with customer service would.
    useStore().saveChatBaseInfo({ storeId: 0, storeName: PLATFORM })
    const { page } = await open(use, query)
    // The shop's details cannot be loaded yet. A neutral title is shown instead of the name from
    // the link or the store.
    expect(page.title.value).toBe(unanswered)
    responses.detail = { storeId: 12, storeName: '老梁家果园' }
    // Gives the chat time to repeat the failed request. Only the titles of the shop chats change
    // with the answer.
    await vi.advanceTimersByTimeAsync(5000)
    expect(page.title.value).toBe(title)
  },
)

test('after a reconnect the message tab lists new conversations, even if the first request fails', async () => {
  responses.storeList = [{ storeId: 12 }]
  const { page, result } = onPage(() => useMessageCentre(true))
  page.fire('show')
  await settle()
  // The list fails after the reconnect, so the new conversation can only come from a later retry.
  delete responses.storeList
  receive('connect')
  receive('connect')
  await settle()
  responses.storeList = [{ storeId: 13 }, { storeId: 12 }]
  await vi.advanceTimersByTimeAsync(5000)
  expect(result.state.contacts).toHaveLength(2)
  // A reconnect does not ask for the home address again.
  expect(requested.filter((name) => name === 'fillPrompt')).toHaveLength(1)
})

test('the message tab is empty after a logout, and connects again for the next member', async () => {
  Object.assign(responses, { storeList: [{ storeId: 12 }], msgListNum: [{ msgNum: 1 }] })
  const { page, result } = onPage(() => useMessageCentre(true))
  page.fire('show')
  await settle()
  // The message tab announces the member without waiting for a `connect` event, which this test
  // never plays.
  expect(emitted('connect_success')).toMatchObject([{ userId: 7 }])

  useStore().logout()
  page.fire('show')
  // After the logout, showing the tab clears the lists, closes the old socket and does not open
  // another.
  expect([sockets[0].closed, sockets.length, result.state.contacts, result.categories.data]).toEqual([
    true,
    1,
    [],
    undefined,
  ])

  signIn(8)
  page.fire('show')
  await settle()
  // `emitted` reads the newest socket, so this proves that member 8 has a connection of their own.
  expect(emitted('connect_success')).toMatchObject([{ userId: 8 }])
})

test('the message tab loads when the member’s record arrives after the login', async () => {
  responses.storeList = [{ storeId: 12 }]
  // This login does not say which member it belongs to, so the tab has to wait for the record that
  // is set below.
  session.begin({ access_token: 'unnamed', refresh_token: 'r' })
  const { page, result } = onPage(() => useMessageCentre(true))
  page.fire('show')
  await settle()
  useStore().setUserCenterData({ memberId: 9 })
  await settle()
  expect(result.state.contacts).toHaveLength(1)
  // Exactly one announcement is expected, and it must carry the id from the late record.
  expect(emitted('connect_success')).toMatchObject([{ userId: 9 }])
})
