/*
 * Registers live broadcasts with the demo: their records, settings, socket greeting and stream
 * files, plus hooks that trigger by hand what viewers, networks or the platform would do. The
 * hooks find a broadcast through `liveOf` and leave changes of its running state to lives.ts where
 * they can, so that viewers are told and timers are replaced. The values in `fields` are text, so
 * numbers are converted before use.
 */
import { defineArea } from '../../area'
import { endLive, finishRecording, liveOf } from './lives'
import { BANNED, LIVE } from './records'
import { greet, NAMESPACE, roomOf, tellRoom } from './room'
import { makeAnchors, makeLabels, makeLives } from './seed'
import { serveStream } from './stream'

export default defineArea({
  records: { lives: makeLives, liveLabels: makeLabels, liveStreams: () => ({}) },
  adds: { authors: makeAnchors },
  settings: { live_bind_goods_num: '20', live_virtual_like_num_switch: '0' },
  sockets: { [NAMESPACE]: greet },
  serves: { 'streams/': serveStream },
  states: {
    'live-closed': {
      about: 'Live broadcasts are switched off',
      // Settings are text, hence '0'. `void` keeps the assigned value from being returned.
      run: ({ settings }) => void (settings.live_switch = '0'),
    },
  },
  hooks: {
    'live-say': {
      about: 'Sends a viewer’s message to a live room, as often as "times" says. Without a name it is a system message',
      fields: { liveId: '702', name: '梅婆婆', text: '带鱼还有吗？', times: '1' },
      run({ world, data: { liveId, name, text = '', times } }) {
        // A named message is an object with author and text, while a system message is the bare
        // text.
        const payload = { msg: name ? { authorName: name, msg: text } : text }
        // An empty, zero or unreadable `times` sends one message, and a negative one sends none.
        for (let left = Number(times) || 1; left > 0; left--) tellRoom(world, liveId, 'get_msg', payload)
      },
    },
    'live-cut': {
      about: 'Drops the connections of a live room, as a weak network does',
      fields: { liveId: '702' },
      // Closes the connection beneath the socket instead of disconnecting the socket, so that the
      // client sees a lost connection and not a deliberate goodbye.
      run: ({ world, data }) => roomOf(world, data.liveId).forEach((socket) => socket.conn.close()),
    },
    'live-replay': {
      about: 'Finishes the recording of an ended broadcast at once',
      fields: { liveId: '705' },
      // Has no effect unless the broadcast is being recorded. The timer still pending from
      // `endLive` then finds nothing left to do.
      run: ({ world, data }) => finishRecording(liveOf(world, data.liveId)),
    },
    'live-ban': {
      about: 'Bans a broadcast, and ends it if it is running',
      fields: { liveId: '702', reason: '直播内容违规' },
      run({ world, data }) {
        const ban = { playState: BANNED, forbidReason: data.reason || '直播内容违规' }
        // The ban is written on the broadcast itself before it ends. If it is not running,
        // `endLive` returns at once and the ban alone remains, which keeps it off the lists and
        // from starting.
        endLive(world, Object.assign(liveOf(world, data.liveId), ban), ban.forbidReason)
      },
    },
    'live-delete': {
      about: 'Deletes a broadcast, as the platform does',
      fields: { liveId: '702' },
      run({ world, data }) {
        const live = liveOf(world, data.liveId)
        // Must come before the state is set to deleted: `endLive` acts on running broadcasts only,
        // so the viewers would otherwise get no `stop_live`. The recording timer it starts later
        // leaves a deleted broadcast alone.
        endLive(world, live)
        live.liveState = LIVE.deleted
      },
    },
    'live-orders': {
      about: 'Shows the numbers and states of the orders from a live room',
      fields: { liveId: '702' },
      run: ({ world, data }) =>
        world.orders
          .filter(({ liveId }) => liveId === Number(data.liveId))
          .map(({ orderSn, orderState }) => ({ orderSn, orderState })),
    },
  },
  openings: {
    '/extra/live/liveList': {},
    '/extra/live/liveSearch': { stored: () => ({ his_keyword_live: '掌柜~红富士~灯笼' }) },
    '/extra/live/liveAuthorList': { query: 'search_name=掌柜' },
    '/extra/live/livePlay': { query: 'live_id=702' },
    '/extra/live/livePush': { query: 'live_id=704&backGrade=2' },
    '/extra/live/liveSeleGoods': { query: 'liveBindGoodsNum=20&storeId=113' },
    '/extra/svideo/liveReleaseLive': { query: 'storeId=113' },
  },
})
