/*
 * Serves the pages about video authors: public profile, own profile, works, goods, likes, follows,
 * messages and the state of a store binding. Handlers that show somebody else's page start from
 * askedAuthor, while those for private lists or changes start from ownAuthor. The small list
 * helpers feed both the profile counters and the paged lists, so the numbers and the lists follow
 * the same visibility rules.
 */
import type * as calls from '@/api/video/front/author'
import { BINDING, bindingOf } from '../../../areas/shop/bindings'
import { askedStore } from '../../../areas/shop/stores'
import {
  askedAuthor,
  authorOf,
  authorRow,
  fansOf,
  isAnchor,
  ownAuthor,
  PERMISSION,
  PERMISSION_NAMES,
  viewerOf,
} from '../../../areas/works/authors'
import { inboxOf } from '../../../areas/works/comments'
import type { Author } from '../../../areas/works/records'
import { boundGoods, shownWorks, urlOf, workCard } from '../../../areas/works/works'
import { paged, refuse, say, type Answers, type Call } from '../../../core'

/** Returns an author's works. Only the author also sees those that are not approved. */
const worksBy = (call: Call, author: Author) =>
  (viewerOf(call) === author ? call.world.works : shownWorks(call.world)).filter(
    ({ authorId }) => authorId === author.authorId,
  )

/**
 * Keeps the order of likeIds. A liked work that is no longer among the shown works matches
 * nothing, so flatMap drops it without touching the stored like.
 */
const likedBy = ({ world }: Call, { likeIds }: Author) =>
  likeIds.flatMap((id) => shownWorks(world).filter(({ videoId }) => videoId === id))

/**
 * Gives one row per pair of work and goods, so goods bound to two works appear twice, each with
 * the clicks made from that work. It reads only shown works, even when authors look at their own
 * page.
 */
const goodsBy = (call: Call, author: Author) =>
  shownWorks(call.world)
    .filter(({ authorId }) => authorId === author.authorId)
    .flatMap((work) =>
      boundGoods(call.world, work).map((goods) => ({
        ...goods,
        videoId: work.videoId,
        clickNum: work.goodsClicks[goods.goodsId] ?? 0,
      })),
    )

/**
 * Builds the profile for both personPage and authorInfo. The permission, message and store fields
 * are added only when row.isSelf holds; for other viewers the spread of a falsy value adds
 * nothing.
 */
function personPage(call: Call, author: Author) {
  const { world } = call
  const { authorId, memberId, permissionState, remark, forbidReason, msgNum } = author
  const row = authorRow(call, author)
  // The like and video totals below come from this list, so authors can see higher numbers on
  // their own page than visitors do, because their unapproved works count too.
  const works = worksBy(call, author)
  const roleType = isAnchor(world, author) ? 2 : 1
  return {
    ...row,
    roleType,
    backgroundImage: author.backgroundImage,
    likeNum: works.reduce((sum, { likeNum }) => sum + likeNum, 0),
    followNum: author.followIds.length,
    videoNum: works.length,
    liveNum: world.lives.filter((live) => live.authorId === authorId).length,
    goodsNum: goodsBy(call, author).length,
    ...(row.isSelf && {
      ...{ permissionState, remark, forbidReason, msgNum },
      permissionStateValue: PERMISSION_NAMES[permissionState],
      likeVideoNum: likedBy(call, author).length,
      liveState: Number(roleType === 2 && permissionState !== PERMISSION.withdrawn),
      storeId: world.storeBindings.find((one) => one.memberId === memberId && one.bindState === BINDING.bound)?.storeId,
    }),
  }
}

export default {
  'GET v3/video/front/video/author/personPage': (call) => personPage(call, askedAuthor(call)),

  'GET v3/video/front/video/author/authorInfo': (call) => personPage(call, ownAuthor(call)),

  'POST v3/video/front/video/author/apply': (call) => {
    const author = ownAuthor(call)
    // An application is possible only from the states none and refused. Moving to applied also
    // clears the remark, so an earlier one does not stay beside the new application.
    if (![PERMISSION.none, PERMISSION.refused].includes(author.permissionState)) refuse(255, '当前状态不能申请')
    Object.assign(author, { permissionState: PERMISSION.applied, remark: '' })
    return say('申请已提交，请等待审核')
  },

  'POST v3/video/front/video/author/updateInfo': (call) => {
    const { memberAvatar, memberNickname, backgroundImage, introduction } = call.data
    const [member, author] = [call.member(), ownAuthor(call)]
    // Empty or missing fields keep their stored value, so nothing can be blanked through this
    // call. Avatar and nickname are stored on the member, background and introduction on the
    // author.
    if (memberAvatar) member.memberAvatar = urlOf(memberAvatar)
    if (memberNickname) member.memberNickName = memberNickname
    if (backgroundImage) author.backgroundImage = urlOf(backgroundImage)
    if (introduction) author.introduction = introduction
    return say('修改成功')
  },

  'GET v3/video/front/video/author/videoList': (call) =>
    paged(
      call,
      worksBy(call, askedAuthor(call)).map((work) => ({ ...workCard(call.world, work), remark: work.remark })),
    ),

  'GET v3/video/front/video/author/goodsList': (call) => paged(call, goodsBy(call, askedAuthor(call))),

  'GET v3/video/front/video/author/likeList': (call) =>
    paged(
      call,
      likedBy(call, ownAuthor(call)).map((work) => workCard(call.world, work)),
    ),

  'GET v3/video/front/video/author/followList': (call) => {
    const own = ownAuthor(call)
    // Only the text '2' asks for fans; every other followType, or none, gives the authors that
    // this one follows, in the order of followIds.
    const authors =
      call.data.followType === '2' ? fansOf(call.world, own) : own.followIds.map((id) => authorOf(call.world, id))
    return paged(
      call,
      authors.map((author) => authorRow(call, author)),
    )
  },

  'GET v3/video/front/video/author/lookMessage': (call) => {
    const own = ownAuthor(call)
    // Requesting any page of the inbox resets the whole unread counter, not just the part for the
    // rows returned.
    own.msgNum = 0
    return paged(call, inboxOf(call, own.authorId))
  },

  'GET v3/video/front/video/author/detail': (call) => {
    const { memberId, memberMobile } = call.member()
    const { storeId, storeName } = askedStore(call)
    const binding = bindingOf(call.world, memberId, storeId)
    // Without a binding between this member and the store the answer is null rather than a
    // refusal, so the caller can tell "no binding" from an error.
    if (!binding) return null
    const { bindState: videoBindState, remark: videoBindRemark } = binding
    return { storeId, storeName, telphone: memberMobile, videoBindState, videoBindRemark }
  },
} satisfies Answers<typeof calls>
