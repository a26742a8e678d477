/*
 * Adds the actions on a work to the list of works that useCells loads, and passes both to the
 * player as one object. Most actions receive the cell they act on, while sharing and the "more"
 * menu take whichever cell is current when they run. Likes, follows and comment counts are written
 * straight into the cell's loaded detail. The cell's version ties these local changes to the
 * loading code: raising it makes responses to earlier requests count as outdated. Work lists
 * behind the player hear of a view or like over the bus.
 */
import { nextTick, onScopeDispose, ref } from 'vue'
import { videoClickPraise, type VideoGoods } from '@/api/video/front/video'
import { bus, router, usePage } from '@/platform/page'
import { actionSheet, toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { sameId } from '@/utils/ids'
import { requireLogin } from '@/utils/loginGate'
import { $back } from '@/utils/navigation'
import { accepted, Refusal, reportAs } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { addGoods, deleteWork, openAuthor, openOrReplace, setFollow } from '../actions'
import type { CommentsOf } from '../comments/useComments'
import { isOn, openedWorkId, workState } from '../rules'
import { topicContext } from '../wall'
import { useCells, type Cell } from './useCells'

/**
 * A state without an entry gives undefined here, which lets addCart go on to add the goods.
 */
const NO_CART = { [workState.WAITING]: '该作品正在审核中', [workState.REFUSED]: '该作品审核不通过' }
const THUMBNAIL = '?x-oss-process=image/resize,m_fill,w_120,120'

/** Whether the backend refused to cancel a follow because there is none. */
const missesFollow = (failure: unknown) =>
  failure instanceof Refusal && failure.message.includes('关注') && failure.message.includes('空')

/** Provides the works of the video player and all actions on them. */
export function usePlayer() {
  const page = usePage()
  const { query } = page
  const topic = topicContext(query)
  const openedId = openedWorkId(query)
  const list = useCells()
  const { cells, current, getVideoInfo } = list

  if (query.index) bus.emit('updateView', query.index, openedId)

  // The current cell is read at the moment of sharing, so the card fits the work on screen. Until
  // its detail has loaded the result is undefined.
  page.on('share', () => {
    const info = current.value.detail?.videoInfo
    const path = `/extra/svideo/svideoPlay?video_id=${current.value.videoId}&index=0`
    return info && { title: info.videoName, path, imageUrl: info.videoThemeImage ?? undefined }
  })

  const like = useSubmit(
    async (cell: Cell) => {
      if (cell.detail?.videoInfo.state !== workState.APPROVED) return toast('该视频未审核通过,不能点赞哦～')
      if (!requireLogin()) return
      // The wanted state is fixed before the request, because a reload during the wait can replace
      // the detail it is read from.
      const liked = !isOn(cell.detail.videoInfo.isLike)
      await accepted(videoClickPraise({ videoId: cell.videoId })).catch((failure) => {
        // The like may have been saved anyway. Without a reload, the next tap would remove it.
        void getVideoInfo(cell)
        throw failure
      })
      // A response requested before the like would bring back the old state and number. The higher
      // version makes getVideoInfo drop it.
      cell.version++
      // The work may have been reloaded meanwhile and already contain the like.
      const info = cell.detail.videoInfo
      // With 7 likes and no like yet, the count becomes 8. If a reload has already delivered the
      // liked state, both sides are equal and the 8 from the backend is not raised to 9.
      if (isOn(info.isLike) !== liked)
        Object.assign(info, { isLike: liked, likeNum: Number(info.likeNum ?? 0) + (liked ? 1 : -1) })
      // Only the work this page was opened with is announced, under its own id. Likes on works
      // reached by swiping stay inside the player.
      if (query.index && sameId(cell.videoId, openedId)) bus.emit('updateLike', liked, openedId)
    },
    { each: (cell) => cell },
  )

  const collect = useSubmit(
    async (cell: Cell) => {
      if (!cell.detail || !requireLogin()) return
      const { authorId, isFollow } = cell.detail.authorInfo
      let follows = !isOn(isFollow)
      try {
        await setFollow(authorId, follows)
      } catch (failure) {
        // A cancel refused for want of a follow means the page showed an outdated state. The tap
        // then becomes a follow, and the assignment inside the call also corrects the value
        // written to the cell below.
        if (!missesFollow(failure)) throw failure
        await setFollow(authorId, (follows = true))
      }
      cell.detail.authorInfo.isFollow = follows
      // The flag above changes the button at once; the reload then fetches the rest and outdates
      // requests sent before the follow.
      void getVideoInfo(cell)
    },
    { each: ({ detail }) => detail?.authorInfo.authorId, report: reportAs({ refused: '操作失败', lost: '网络异常' }) },
  )

  const delVideo = useSubmit(async ({ videoId }: Cell) => {
    if (await deleteWork(videoId, '确定删除该视频？')) return page.leave(undefined, 0)
  })

  const commentsOf = (cell: Cell): CommentsOf => ({
    kind: 'player',
    videoId: cell.videoId,
    // `step` is a difference, not a total. Number keeps a count held as text from being joined to
    // it: '4' and 1 give 5, not '41'. The version rises even without a detail, so a response still
    // under way cannot overwrite the new count.
    recount(step) {
      cell.version++
      if (cell.detail) cell.detail.videoInfo.commentNum = Number(cell.detail.videoInfo.commentNum ?? 0) + step
    },
  })

  function addCart({ videoId, detail }: Cell, goods: VideoGoods) {
    const refusal = NO_CART[detail?.videoInfo.state ?? 0]
    if (refusal) return toast(refusal)
    const source = { businessKey: videoId, businessType: query.live_type ?? '', unionStoreId: goods.unionStoreId ?? '' }
    addGoods(goods, goods.defaultProductId, query, source)
  }

  /** Whether the video keeps playing behind the goods page that was opened from it. Any further page pauses it. */
  const playsOn = ref(false)
  // Holds the pause callback of the video that was left playing by goGoodsDetail.
  let silence = () => {}
  page.on('show', () => (playsOn.value = false))
  // While the goods page lies directly on this one, `router.below` is this page and the video goes
  // on. One more page on top changes that, and the video is paused. The listener ends with the
  // scope.
  onScopeDispose(router.afterMove(() => playsOn.value && !page.isTop && router.below !== page && silence()))

  async function goGoodsDetail(
    { videoId }: Cell,
    { defaultProductId, goodsId, unionStoreId }: VideoGoods,
    pause: () => void,
  ) {
    // Stays true until this page shows again, so a second tap during the opening does nothing.
    if (playsOn.value) return
    playsOn.value = true
    silence = pause
    // Lets the player render with `playsOn` set before the move takes this page off the top.
    await nextTick()
    const goods = { productId: defaultProductId, goodsId, videoId, unionStoreId: unionStoreId ?? '' }
    openOrReplace({ path: '/standard/product/detail', query: { ...goods, ...topic } })
  }

  const goLiveUserCenter = ({ detail }: Cell) => detail && openAuthor(detail.authorInfo.authorId, topic)
  const gPensonalCenter = () => requireLogin() && router.navigate({ path: '/extra/svideo/myVideo', query: topic })

  function shareLink() {
    const { videoId, detail } = current.value
    const picture = detail?.videoInfo.videoThemeImage
    return {
      href: `${globalData.apiUrl}extra/svideo/svideoPlay?video_id=${videoId}`,
      title: detail?.videoInfo.videoName,
      summary: detail?.authorInfo.memberNickname ?? '',
      imageUrl: picture ? picture + THUMBNAIL : '',
    }
  }

  /** Opens the next different work: a list from the home or a topic page (专题) contains the current work twice. */
  function noLook() {
    // Comparing ids rather than cells also drops the second copy of the current work. With works
    // A, B, A, C and the second A on screen, B and C remain and C is next. From C, nothing lies
    // further on, so the first other work, A, is opened.
    const others = cells.value.filter(({ videoId }) => !sameId(videoId, current.value.videoId))
    const next = others.find(({ place }) => place > current.value.place) ?? others[0]
    if (!next) return $back()
    const author_id = next.detail?.authorInfo.authorId ?? next.authorId
    const index = cells.value.indexOf(next)
    router.redirect({
      path: '/extra/svideo/svideoPlay',
      query: { video_id: next.videoId, author_id, curLabelId: 1, index },
    })
  }

  async function showMore() {
    const chosen = await actionSheet(['不看此作者', '不看此类作品', '举报'])
    // A negative result means nothing was chosen. The page may also have been left while the sheet
    // was open. Choices 0 and 1 both move on to another work, and 2 opens the report page.
    if (chosen < 0 || !page.isTop) return
    if (chosen < 2) noLook()
    else router.navigate({ path: '/report/index/index', query: { id: current.value.videoId, type: 'video' } })
  }

  return {
    ...list,
    playsOn,
    like,
    collect,
    delVideo,
    commentsOf,
    addCart,
    goGoodsDetail,
    goLiveUserCenter,
    gPensonalCenter,
    shareLink,
    showMore,
  }
}

export type Player = ReturnType<typeof usePlayer>
