import { computed, ref } from 'vue'
import { livePlayingPage, type LiveDetail, type LiveGoods } from '@/api/video/front/live'
import { putIntoCart } from '@/components/cart/addPiece'
import { appSettings } from '@/config/settings'
import { addGoods, setFollow } from '@/features/works/actions'
import { cartTopicOf, isOn } from '@/features/works/rules'
import { topicContext } from '@/features/works/wall'
import { formatAddress, router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { session } from '@/store/session'
import { useLoad } from '@/utils/load'
import { isSignedIn, promptLogin } from '@/utils/login'
import { dataOf, isRefusal, reportRefusal, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { BANNED_TEXT, isBanned, openedLiveId, overlayOf } from './rules'
import { useRoom } from './useRoom'

const FROM_LIVE = 2

function memberName() {
  const member = session.member
  return member?.memberNickName || member?.memberName || ''
}

export function useViewer() {
  const { query } = usePage()
  const liveId = openedLiveId(query)
  const live_id = liveId || 1
  const topic = topicContext(query)
  const { room, socket, goods, join } = useRoom(liveId)
  const isFollow = ref(false)
  const sharing = ref(false)

  function enter({ author, isSelf, ...live }: LiveDetail) {
    isFollow.value = isOn(live.isFollow)
    if (socket.isOpen) return
    const author_id = author?.authorId || 0
    join({ live_id, author_name: author_id ? memberName() : '游客', author_id }, isOn(isSelf))
  }

  const detail = useLoad(() => dataOf(livePlayingPage({ liveId: liveId! })), {
    immediate: liveId !== undefined,
    onLoad: enter,
    renews: true,
    report: sayNothing,
  })
  const isRefused = computed(() => liveId === undefined || (detail.failed && isRefusal(detail.failure)))
  const overlay = computed(() => overlayOf(detail.data, isRefused.value, room.end))

  function isAllowed() {
    if (isBanned(detail.data)) toast(BANNED_TEXT)
    return !isBanned(detail.data)
  }

  function requireMember() {
    if (!isSignedIn()) void promptLogin({ by: 'redirect' })
    return isSignedIn()
  }

  /** Sends a chat text and returns whether it was sent. */
  function say(msg: string) {
    if (!requireMember() || !msg.trim()) return false
    // `author.authorId` is the viewer's id.
    socket.emit('send_msg', { author_id: detail.data?.author?.authorId || 0, author_name: memberName(), live_id, msg })
    return true
  }

  function like() {
    // `authorId` is the anchor's (主播) id.
    if (isAllowed() && requireMember()) socket.emit('update_like_num', { author_id: detail.data?.authorId, live_id })
  }

  const follow = useSubmit(async () => {
    if (!requireMember()) return
    await setFollow(detail.data!.authorId, true, liveId)
    isFollow.value = true
  })

  const openAnchor = () =>
    router.navigate({ path: '/extra/svideo/myVideo', query: { author_id: detail.data?.authorId, ...topic } })

  function openGoods({ productId, goodsId, unionStoreId }: LiveGoods, buys: boolean) {
    const given = {
      isShowSpecModel: buys || undefined,
      unionStoreId: unionStoreId || undefined,
      liveId: liveId || undefined,
    }
    router.navigate({
      path: '/standard/product/detail',
      query: { productId, goodsId, isLiving: 1, ...given, ...topic },
    })
  }

  const addToCart = useSubmit(
    async (row: LiveGoods) => {
      const productId = row.defaultProductId || row.productId
      if (!isAllowed() || !productId) return
      if (!isSignedIn()) return addGoods(row, productId, query)
      const source = { businessKey: liveId || '', businessType: FROM_LIVE, unionStoreId: row.unionStoreId || undefined }
      toast(await putIntoCart({ productId, number: 1, ...source, ...cartTopicOf(query) }))
    },
    { report: reportRefusal, each: ({ goodsId }) => goodsId },
  )

  const share = () => (sharing.value = isAllowed())

  const link = () => ({
    href:
      appSettings.apiUrl + formatAddress({ path: 'extra/live/livePlay', query: { live_id: String(liveId), ...topic } }),
    title: detail.data?.memberNickname ?? '',
    summary: detail.data?.liveName,
    imageUrl: detail.data?.shareLiveCover ?? '',
  })

  return {
    detail,
    overlay,
    room,
    goods,
    isFollow,
    sharing,
    say,
    like,
    follow,
    openAnchor,
    openGoods,
    addToCart,
    share,
    link,
  }
}
