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

const MAX_PAGES = 4

/** Opens a page, or replaces the current one if many are open: authors and works link to each other endlessly. */
export const openOrReplace = (address: Address) =>
  router.pages.length > MAX_PAGES ? router.redirect(address) : router.navigate(address)

export const openAuthor = (author_id: Id, topic?: Query) =>
  openOrReplace({ path: '/extra/svideo/myVideo', query: { author_id, ...topic } })

export function openWork({ videoId, videoType }: Pick<WorkCard, 'videoId' | 'videoType'>, more?: object) {
  const path = Number(videoType) === workType.VIDEO ? '/extra/svideo/svideoPlay' : '/extra/graphic/graphicDetail'
  router.navigate({ path, query: { video_id: videoId, ...more } })
}

/** Starts the host app's login if a guest uses the app there. Returns whether it did. */
export function startHostLogin() {
  const asks = !isSignedIn() && appEvent.isInHostApp()
  if (asks) appEvent.getSecretKey()
  return asks
}

/** Prevents a duplicate release. If the outcome is unknown, members are asked to check their works first. */
export const filingOf = (type: number) =>
  duplicateGuard('releaseWork', type, {
    question: '上次发布的结果尚未确认，可能已经成功。请先到“我的视频”查看，避免重复发布。',
    records: '/extra/svideo/myVideo',
  })

export const setFollow = (authorId: Id, follows: boolean, liveId?: Id) =>
  accepted((follows ? videoFollowAuthor : videoCancelFollow)({ authorId, liveId }))

/** Deletes a work after a confirmation. Returns whether it was deleted. */
export async function deleteWork(videoId: Id, content: string, about?: string) {
  if (!(await modal({ title: '提示', about, content }))) return false
  toast((await accepted(videoDelVideo({ videoId }))).msg)
  return true
}

export const askToEdit = (reason: string, remark?: string | null) =>
  modal({ content: `${reason}，${remark ?? ''}`, confirmText: '重新编辑' })

/** Adds one piece to the member's or the guest's cart. `source` tells the backend where the goods were shown. */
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
