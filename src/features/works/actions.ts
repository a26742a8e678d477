import {
  videoCancelFollow,
  videoDelVideo,
  videoFollowAuthor,
  type VideoGoods,
  type WorkCard,
} from '@/api/video/front/video'
import { addPiece } from '@/components/cart/addPiece'
import { router, type Address, type Query } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import appEvent from '@/utils/app-event'
import { addAsGuest, type GuestGoods } from '@/utils/guestCart'
import { isSignedIn } from '@/utils/login'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted } from '@/utils/request'
import type { Id } from '@/utils/types'
import { cartTopicOf } from './rules'
import { workType } from './wall'

const MOST_PAGES = 4

/** Authors and works lead to one another without end: on a high stack the new page takes this one's place. */
export const openOrReplace = (address: Address) =>
  router.pages.length > MOST_PAGES ? router.redirect(address) : router.navigate(address)

export const openAuthor = (author_id: Id, topic?: Query) =>
  openOrReplace({ path: '/extra/svideo/myVideo', query: { author_id, ...topic } })

export function openWork({ videoId, videoType }: Pick<WorkCard, 'videoId' | 'videoType'>, more?: object) {
  const path = Number(videoType) === workType.VIDEO ? '/extra/svideo/svideoPlay' : '/extra/graphic/graphicDetail'
  router.navigate({ path, query: { video_id: videoId, ...more } })
}

/** Inside the maker's host app a guest is signed in there first; answers whether that has begun. */
export function asksHostLogin() {
  const asks = !isSignedIn() && appEvent.isInHostApp()
  if (asks) appEvent.getSecretKey()
  return asks
}

/** A new work on its way. The member's own home shows how it ended. */
export const filingOf = (type: number) =>
  duplicateGuard('releaseWork', type, {
    question: '上次发布的结果尚未确认，可能已经成功。请先到“我的视频”查看，避免重复发布。',
    records: '/extra/svideo/myVideo',
  })

export const setFollow = (authorId: Id, follows: boolean, liveId?: Id) =>
  accepted((follows ? videoFollowAuthor : videoCancelFollow)({ authorId, liveId }))

/** Asks first; answers whether the work is gone. */
export async function deleteWork(videoId: Id, content: string, about?: string) {
  if (!(await modal({ title: '提示', about, content }))) return false
  toast((await accepted(videoDelVideo({ videoId }))).msg)
  return true
}

export const asksToEdit = (reason: string, remark?: string | null) =>
  modal({ content: `${reason}，${remark ?? ''}`, confirmText: '重新编辑' })

/** One piece, into the member's cart or the guest's. `source` tells the backend where it was found. */
export function addGoods(
  goods: VideoGoods & GuestGoods,
  productId: Id | undefined,
  query: Query,
  source?: { unionStoreId: Id } & Record<string, Id>,
) {
  if (productId === undefined) return
  if (isSignedIn()) return void addPiece({ productId, number: 1, ...source, ...cartTopicOf(query) })
  const productStock = goods.productStock ?? goods.goodsStock
  addAsGuest({ ...goods, goodsId: Number(goods.goodsId), productId, productStock, unionStoreId: source?.unionStoreId })
  toast('加入购物车成功！', { duration: 700 })
}
