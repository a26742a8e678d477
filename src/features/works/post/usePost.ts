/*
 * Loads one picture post and provides its state and actions to the page. Each load passes through
 * a handler that reacts only when the post's state has changed: it counts a view, offers an edit
 * or closes the page. The actions read the loaded post through computed values and write their
 * results back into the same reactive object, so the page follows without a reload. Lists that
 * opened the post with an index hear of views and likes over the bus, and comment counts are sent
 * there too.
 */
import { computed, reactive, ref } from 'vue'
import {
  videoClickPraise,
  videoPlayingPage,
  videoUpdateClickNum,
  type PlayingPage,
  type VideoGoods,
} from '@/api/video/front/video'
import { bus, router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { useLoad, type Load } from '@/utils/load'
import { requireLogin } from '@/utils/loginGate'
import { $back } from '@/utils/navigation'
import { dataOf, Refusal, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { addGoods, askToEdit, deleteWork, openAuthor, setFollow } from '../actions'
import type { CommentsOf } from '../comments/useComments'
import { CANNOT_BE_SHOWN, isOn, nameOf, openedWorkId, picturesOf, workState } from '../rules'
import { topicContext } from '../wall'

/**
 * Sentence parts for `may`. A waiting post and the action 点赞 give 该图文正在审核中,不能点赞哦～.
 */
const HINDRANCES = { [workState.WAITING]: '正在审核中', [workState.REFUSED]: '未审核通过', [workState.DOWN]: '已下架' }

export function usePost() {
  const page = usePage()
  const { query } = page
  const videoId = openedWorkId(query)
  const topic = topicContext(query)
  const loadingShow = ref(false)
  const open = reactive({ comments: false, share: false, goods: false })
  const leave = () => page.later(0, $back)

  if (query.index) bus.emit('updateView', query.index, videoId)

  // Declining the edit closes the page, since a post in these states is not left on screen. `more`
  // adds fields to the query of the edit page.
  async function offerEdit(reason: string, remark: string | null | undefined, more?: object) {
    if (!(await askToEdit(reason, remark))) return leave()
    page.later(0, () =>
      router.redirect({ path: '/extra/graphic/graphicRelease', query: { video_id: videoId, ...more } }),
    )
  }

  /** The last handled state of the post. A reload with the same state shows no dialog and counts no view. */
  let lastState: number | undefined

  function onLoad({ videoInfo: { state, remark, isSelf } }: PlayingPage) {
    // Following the author reloads the post, usually with the same state, and must not count a
    // second view. A post that goes from waiting to approved does pass and is counted then.
    if (state === lastState) return
    lastState = state
    // Once true it stays true, so a later reload with another state does not hide the post again.
    // A post that is refused or down on its first load never sets it.
    loadingShow.value ||= state === workState.WAITING || state === workState.APPROVED
    if (state === workState.APPROVED) videoUpdateClickNum({ videoId }).catch(sayNothing)
    if (state === workState.REFUSED)
      void offerEdit('审核失败', remark, { roleType: query.roleType, index: query.index })
    if (state !== workState.DOWN) return
    // The author of a post that was taken down may edit it; other readers get a message and are
    // sent back.
    if (isOn(isSelf)) return void offerEdit('禁止显示', remark)
    toast('该图文已禁止显示')
    leave()
  }

  // A post that cannot be shown explains itself in a dialog and then closes the page, whichever
  // button ends the dialog. Other failures go to sayNothing.
  function report(failure: unknown) {
    if (failure instanceof Refusal && failure.code === CANNOT_BE_SHOWN)
      void modal({ title: '提示', content: failure.message }).then(leave)
    else sayNothing(failure)
  }

  // The explicit type is needed because `onGone` refers to `post` inside its own initializer,
  // where TypeScript cannot infer it. `reactive` lets the later writes to like, follow and comment
  // fields reach the page.
  const post: Load<PlayingPage> = useLoad(
    async (): Promise<PlayingPage> => reactive(await dataOf(videoPlayingPage({ videoId }))),
    {
      onLoad,
      renews: true,
      report,
      onGone: () => report(post.failure),
    },
  )

  // `post.data` is set here: the page shows these actions only after the post has loaded.
  const info = computed(() => post.data!.videoInfo)
  const author = computed(() => post.data!.authorInfo)
  const isApproved = () => info.value.state === workState.APPROVED

  // Returns true for a state without an entry in HINDRANCES. Otherwise it shows the reason itself,
  // so callers just stop.
  function may(action: string) {
    const hindrance = HINDRANCES[info.value.state]
    if (hindrance) toast(`该图文${hindrance},不能${action}哦～`)
    return !hindrance
  }

  const like = useSubmit(async () => {
    // The state is checked first, so nobody is asked to log in for a post that cannot be liked
    // anyway.
    if (!may('点赞') || !requireLogin()) return
    const isLike = !isOn(info.value.isLike)
    // The new count is taken from the backend's answer, unlike the player, which counts by itself.
    const answer = await dataOf(videoClickPraise({ videoId }), null)
    Object.assign(info.value, { isLike, likeNum: answer?.likeNum })
    if (query.index) bus.emit('updateLike', isLike, videoId)
  })

  const collect = useSubmit(async () => {
    if (!requireLogin()) return
    const follows = !isOn(author.value.isFollow)
    await setFollow(author.value.authorId, follows)
    author.value.isFollow = follows
    // Brings the rest of the post up to date after the flag was set by hand. `onLoad` ignores it
    // as long as the state is unchanged.
    void post.reload()
  })

  const delGraphic = useSubmit(async () => {
    if (await deleteWork(videoId, '确定要删除吗?')) return page.leave(undefined, 0)
  })

  function recount(step: number) {
    const count = (info.value.commentNum = Number(info.value.commentNum ?? 0) + step)
    bus.emit('updateComment', count, videoId)
  }
  const comments: CommentsOf = { kind: 'post', videoId, recount }

  function openComment() {
    open.comments = may('评论')
    // A step of 0 leaves the number as it is but still sends it over the bus, so a list showing an
    // older count catches up.
    if (open.comments) recount(0)
  }

  const showShare = () => (isApproved() ? (open.share = true) : toast('该作品未审核通过,无法分享～'))
  const shareLink = () => ({
    href: `${globalData.apiUrl}extra/graphic/graphicDetail?video_id=${videoId}`,
    title: info.value.videoName,
    summary: `我正在看${nameOf(author.value)}的精彩内容，快来围观~`,
    imageUrl: picturesOf(info.value)[0],
  })

  const addCart = (goods: VideoGoods) =>
    isApproved() ? addGoods(goods, goods.defaultProductId, query) : toast('该视频未审核通过,不能加购哦～')
  const toDetail = ({ defaultProductId, goodsId }: VideoGoods) =>
    router.navigate({ path: '/standard/product/detail', query: { productId: defaultProductId, goodsId, ...topic } })

  // Set when the author's page is opened, where the follow may change. It is not reset, so from
  // then on each return to the post reloads it; before that, returning loads nothing.
  let isShow = false
  page.on('show', () => void (isShow && post.reload()))

  function goLiveUserCenter() {
    isShow = true
    openAuthor(author.value.authorId, topic)
  }

  return {
    post,
    loadingShow,
    open,
    comments,
    like,
    collect,
    delGraphic,
    openComment,
    showShare,
    shareLink,
    addCart,
    toDetail,
    goLiveUserCenter,
  }
}
