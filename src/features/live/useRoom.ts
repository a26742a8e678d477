import { liveGoodsList } from '@/api/video/front/live'
import { appSettings } from '@/config/settings'
import { usePage } from '@/platform/page'
import { usePagedList } from '@/utils/pagedList'
import { sayNothing } from '@/utils/request'
import { usePageSocket } from '@/utils/socket'
import type { Id } from '@/utils/types'
import { newRoom, roomEvents } from './room'

/** Data that a client sends to join a live room. */
export interface LiveJoin {
  live_id: Id
  author_name?: string
  author_id?: Id
  is_own?: 1
}

/** Shared by viewer and anchor: the live room, its connection and its goods. */
export function useRoom(liveId: Id | undefined) {
  const page = usePage()
  const room = newRoom()
  const socket = usePageSocket(appSettings.socketUrl)
  const goods = usePagedList(liveGoodsList, {
    query: () => ({ liveId: liveId! }),
    immediate: liveId !== undefined,
    onBottom: false,
    report: sayNothing,
  })

  /** Connects to the room, in place of an earlier connection. If `twice` returns true, sends `update_user` twice. */
  function join(liveJoin: LiveJoin, isOwn: boolean, twice = () => false) {
    const { author_name = '', author_id = '', live_id } = liveJoin
    function connect() {
      socket.emit('update_user', liveJoin)
      if (twice()) socket.emit('update_user', liveJoin)
    }
    socket.open(
      { ...roomEvents(room, (run, ms) => page.timeout(run, ms)), connect },
      { author_name, author_id: String(author_id), live_id: String(live_id), is_own: isOwn ? '1' : '0' },
    )
  }

  return { room, socket, goods, join }
}
