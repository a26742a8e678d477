/*
 * Runs the live chat of a broadcast over Socket.IO. A socket belongs to the room whose `live_id`
 * stands in its handshake query, so the members are looked up again for each message and nobody
 * has to join. `greet` attaches the handlers of one socket, and what they produce goes to the
 * whole room, the sender included.
 */
import type { Socket } from 'socket.io'
import { sameId } from '../../core'
import { socketsOf } from '../../sockets'
import type { World } from '../../world'

export const NAMESPACE = '/'

export const roomOf = (world: World, liveId: unknown) =>
  socketsOf(world, NAMESPACE).filter(({ handshake }) => sameId(handshake.query.live_id, liveId))

export function tellRoom(world: World, liveId: unknown, event: string, payload: object) {
  for (const socket of roomOf(world, liveId)) socket.emit(event, payload)
}

export const tellFollow = (world: World, liveId: unknown, name: string) =>
  tellRoom(world, liveId, 'get_follow_msg', { msg: `${name} 关注了主播` })

export function greet(socket: Socket, world: World) {
  const { live_id, is_own } = socket.handshake.query
  const live = world.lives.find(({ liveId }) => sameId(liveId, live_id))
  if (!live) return
  const tell = (event: string, payload: object) => tellRoom(world, live_id, event, payload)

  // `once` keeps a client that repeats this event from being counted twice on one connection.
  socket.once('update_user', (join) => {
    // A socket with `is_own` set to 1 is neither counted nor announced, but it still makes the
    // room receive the current number.
    if (is_own !== '1') {
      live.viewingNum++
      tell('get_new_user', { msg: `${join?.author_name || '游客'} 来了` })
    }
    tell('get_click_num', { click_num: live.viewingNum })
  })

  socket.on('send_msg', (sent) => {
    if (typeof sent?.msg !== 'string' || !sent.msg.trim()) return
    tell('get_msg', { msg: { authorName: String(sent.author_name ?? ''), msg: sent.msg.slice(0, 100) } })
  })

  socket.on('update_like_num', () => tell('get_like_num', { like_num: ++live.popularityNum }))
}
