import { computed, reactive, shallowRef, watch } from 'vue'
import { videoPlayingPage, videoUpdateClickNum, videoVideoList, type PlayingPage } from '@/api/video/front/video'
import { router, safeDecode, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal } from '@/platform/ui'
import { session } from '@/store/session'
import { $back } from '@/utils/navigation'
import { filledIn, hasMorePages } from '@/utils/pagedList'
import { dataOf, Refusal, sayNothing } from '@/utils/request'
import type { Id } from '@/utils/types'
import { askToEdit } from '../actions'
import { CANNOT_BE_SHOWN, openedWorkId, workState } from '../rules'

const MAX_CELLS = 50
/** The next page loads when at most this many cells are left. */
const AHEAD = 3
const SETTLE_MS = 200

interface Listed {
  videoId: Id
  authorId?: Id
}

export interface Cell extends Listed {
  /** Position counted from the opened work. It stays the same when the oldest cells are removed. */
  place: number
  detail?: PlayingPage
  /** Video address from the first response. Another address would restart the video. */
  src?: string
  failed?: boolean
  /** The backend's reason for not showing the work. */
  refusal?: string
  /** Increases with each request and each local change, so that older responses can be ignored. */
  version: number
}

/** Loads the works of the video player, tracks the one on screen and counts its view. */
export function useCells() {
  const page = usePage()
  const { query } = page
  const videoId = openedWorkId(query)
  const labelId = Number(query.isZhuanTi ? query.label_id : query.curLabelId)
  const filters = {
    videoId,
    labelId: labelId > 0 ? labelId : undefined,
    keyword: safeDecode(query.keyword) || undefined,
  }

  const cells = shallowRef<Cell[]>([])
  const place = shallowRef(0)
  const current = computed(() => cells.value[place.value - cells.value[0].place])
  const played = new Set<string>()
  let made = 0
  let isAsking = false

  async function getVideoInfo(cell: Cell) {
    const own = ++cell.version
    cell.failed = false
    try {
      const detail = await dataOf(videoPlayingPage({ videoId: cell.videoId }))
      if (own !== cell.version) return
      Object.assign(cell, { detail, refusal: undefined, src: cell.src || detail.videoInfo.videoPath })
    } catch (failure) {
      if (own !== cell.version) return
      cell.failed = true
      if (failure instanceof Refusal && failure.code === CANNOT_BE_SHOWN) refuse(cell, failure)
      sayNothing(failure)
    } finally {
      if (cell === current.value && !page.closed) void watched(cell)
    }
  }

  /** Removes a work that cannot be shown. If the user has already reached it, it stays and shows the reason. */
  function refuse(cell: Cell, { message }: Refusal) {
    if (cell.place <= place.value) return void (cell.refusal = message)
    cells.value = cells.value.filter((one) => one !== cell)
    for (const one of cells.value) if (one.place > cell.place) one.place--
    made--
  }

  async function watched({ videoId, detail, refusal }: Cell) {
    const state = refusal === undefined ? detail?.videoInfo.state : CANNOT_BE_SHOWN
    if (state === workState.APPROVED && !played.has(String(videoId))) {
      played.add(String(videoId))
      videoUpdateClickNum({ videoId }).catch(sayNothing)
    }
    if (isAsking || !page.isTop || (state !== CANNOT_BE_SHOWN && state !== workState.REFUSED)) return
    isAsking = true
    const edits =
      state === workState.REFUSED
        ? await askToEdit('审核失败', detail?.videoInfo.remark)
        : await modal({ title: '提示', content: refusal, showCancel: false }).then(() => false)
    if (!page.isTop) return
    if (edits) router.redirect({ path: '/extra/svideo/svideoRelease', query: { video_id: videoId, edit: true } })
    else $back()
  }

  function append(rows: Listed[]) {
    const fresh = rows.map(({ videoId, authorId }): Cell => reactive({ videoId, authorId, place: made++, version: 0 }))
    cells.value = [...cells.value, ...fresh].slice(-MAX_CELLS)
    place.value = Math.max(place.value, cells.value[0].place)
    fresh.forEach(getVideoInfo)
  }

  const saved = (query.isZhuanTi && storage.get<Listed[]>('saveZhuangXiuVideo')) || []
  let nextPage = saved.length ? 0 : 1
  let isLoading = false

  async function getMoreVideo() {
    if (!nextPage || isLoading || made - 1 - place.value > AHEAD) return
    isLoading = true
    try {
      const asked = { current: nextPage, pageSize: nextPage === 1 ? 4 : 5 }
      const data = filledIn(await dataOf(videoVideoList({ ...filters, ...asked })), asked)
      if (page.closed) return
      nextPage = hasMorePages(data.pagination) ? nextPage + 1 : 0
      append(data.list ?? [])
    } catch (failure) {
      sayNothing(failure)
    } finally {
      isLoading = false
    }
  }

  let cancelSettling = () => {}

  /** Called when the cell at this position has come on screen. */
  function show(at: number) {
    if (at === place.value || at < cells.value[0].place) return
    place.value = at
    cancelSettling()
    cancelSettling = page.timeout(() => getVideoInfo(current.value), SETTLE_MS)
    void getMoreVideo()
  }

  // Reload after a login: the work may belong to the member, or the member may follow its author.
  watch(
    () => session.memberId,
    () => getVideoInfo(current.value),
  )

  // Reload, because the author may have been followed on another page.
  page.on('show', () => void (current.value.detail && getVideoInfo(current.value)))

  append([{ videoId, authorId: query.author_id }, ...saved.slice(0, MAX_CELLS - 1)])
  void getMoreVideo()

  return { cells, current, show, getVideoInfo, getMoreVideo }
}
