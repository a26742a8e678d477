/*
 * Serves the short video pages: browsing, playing, liking, following, and publishing or editing
 * one's own works. Browsing reads shownWorks, and the handlers that change or delete a work fetch
 * it through ownWork. Publishing and editing share released, which validates the form and sends
 * the work back to waiting. Likes are kept twice, as ids on the author and as a number on the
 * work, and must change together.
 */
import type * as calls from '@/api/video/front/video'
import { documentPath } from '../../../areas/documents/paths'
import { goodsOf, storeOf } from '../../../areas/goods/find'
import { tellFollow } from '../../../areas/live/room'
import { BINDING, bindStateOf } from '../../../areas/shop/bindings'
import { authorOf, authorRow, fansOf, ownAuthor, PERMISSION, toggled, viewerOf } from '../../../areas/works/authors'
import type { Work } from '../../../areas/works/records'
import {
  approvedWork,
  AUDIT,
  boundGoods,
  mentions,
  ownWork,
  removeWorks,
  shownWorks,
  STATE,
  urlOf,
  workCard,
  workOf,
} from '../../../areas/works/works'
import { ids, paged, refuse, sameId, say, timeText, whole, type Answers, type Call } from '../../../core'

/**
 * Pages the cards and renames the list to videoList, the form shared by the label and theme pages.
 */
function wall(call: Call, works: Work[]) {
  const { list, pagination } = paged(
    call,
    works.map((work) => workCard(call.world, work)),
  )
  return { videoList: list, pagination }
}

function follow(call: Call, follows: boolean) {
  const [own, author] = [ownAuthor(call), authorOf(call.world, call.data.authorId)]
  if (own === author) refuse(255, '不能关注自己')
  // Toggles only when the stored state differs from the wanted one. Following twice therefore
  // keeps the follow instead of removing it.
  if (own.followIds.includes(author.authorId) !== follows) own.followIds = toggled(own.followIds, author.authorId)
  // When the follow comes from a live room, the room is told as well, even if the author was
  // already being followed.
  if (follows && call.data.liveId) tellFollow(call.world, call.data.liveId, call.member().memberNickName)
  return say(follows ? '关注成功' : '已取消关注', { FansNum: fansOf(call.world, author).length })
}

/** Returns the fields of a new or edited work (作品), which then waits for its audits. */
function released(call: Call, formerStoreId = 0) {
  const { world, data } = call
  const { authorId, memberId, permissionState } = ownAuthor(call)
  if (permissionState !== PERMISSION.given) refuse(255, '您还没有发布权限')
  // Every type other than the text '1' is treated as 2. Type 1 takes its picture from
  // videoThemeImage and needs a videoPath; type 2 takes pictures from videoImage and needs
  // content.
  const videoType = data.type === '1' ? (1 as const) : (2 as const)
  const images = ids(videoType === 1 ? data.videoThemeImage : data.videoImage).map((path) => urlOf(path))
  const label = world.workLabels.find(({ labelId }) => sameId(labelId, data.labelId))
  if (!label || !data.videoName?.trim() || !images.length || !(videoType === 1 ? data.videoPath : data.content))
    refuse(255, '作品信息不完整')
  const storeId = Number(data.storeId) || 0
  // The store already on the work is exempt from the check, so a work can still be edited after
  // its author's binding to that store has ended. New works pass 0 as the former store and get no
  // exemption.
  if (storeId && storeId !== formerStoreId && bindStateOf(world, memberId, storeId) !== BINDING.bound)
    refuse(255, '您还没有绑定该网店')
  // Goods must belong to the chosen store. An unknown id gives undefined, which equals no store
  // number, so it is refused in the same way.
  const goodsIds = ids(data.goodsIds).map((id) => {
    const goods = goodsOf(world, id)
    return goods?.storeId === storeId ? goods.goodsId : refuse(255, '只能选择所选网店的商品')
  })
  // A limit of 0, or a setting that is not a number, leaves the count unrestricted.
  const most = Number(world.settings.bind_goods_num)
  if (most > 0 && goodsIds.length > most) refuse(255, `最多能选择${most}件商品`)
  // Both remarks are emptied and the state returns to waiting, so an edited work must be audited
  // again. With a store the audit starts at the shop, without one at the platform.
  return {
    ...{ videoType, authorId, images, storeId, goodsIds, labelId: label.labelId, remark: '', shelvesRemark: '' },
    videoName: String(data.videoName),
    introduction: String(data.introduction ?? ''),
    videoPath: urlOf(data.videoPath),
    videoContent: String(data.content ?? ''),
    imageInfo: String(data.imageInfo ?? ''),
    width: Number(data.width) || 0,
    height: Number(data.height) || 0,
    state: STATE.waiting,
    auditState: storeId ? AUDIT.shop : AUDIT.platform,
  }
}

export default {
  'GET v3/video/front/video/list': (call) => {
    const { world, data } = call
    if (world.settings.video_switch !== '1') refuse(258, '短视频模块暂未开启')
    // Without a labelId the answer holds the labels and the avatar, not works. guest() may yield
    // nobody, so the avatar can be undefined.
    if (!data.labelId) return { labelList: world.workLabels, memberAvatar: call.guest()?.memberAvatar }
    const works = shownWorks(world).filter(({ labelId }) => sameId(labelId, data.labelId))
    // Only themes with at least one shown work under this label are offered, which avoids opening
    // an empty theme from here.
    const themes = world.workThemes.filter(({ themeId }) => works.some((work) => work.themeId === themeId))
    return {
      ...wall(call, works),
      themeList: themes.map(({ image, ...theme }) => ({ ...theme, carouselImage: image })),
    }
  },

  'GET v3/video/front/video/themeDetail': (call) => {
    const themeInfo =
      call.world.workThemes.find(({ themeId }) => sameId(themeId, call.data.themeId)) ?? refuse(255, '主题不存在')
    return {
      ...wall(
        call,
        shownWorks(call.world).filter(({ themeId }) => themeId === themeInfo.themeId),
      ),
      themeInfo,
    }
  },

  'GET v3/video/front/video/videoList': (call) => {
    const { world, data, knobs } = call
    // The opened video is left out because the app already shows it. The rest must be of type 1
    // and match the keyword and, if given, the label.
    const others = shownWorks(world)
      .filter((work) => work.videoType === 1 && !sameId(work.videoId, data.videoId) && mentions(work, data.keyword))
      .filter(({ labelId }) => !data.labelId || sameId(labelId, data.labelId))
      .map(({ videoId, authorId }) => ({ videoId, authorId }))
    // If page 1 asks for 9 rows, it gets rows 0 to 8. Page 2 with 10 rows then starts at (2 - 1) *
    // 10 - 1 = 9, so no row is skipped or repeated.
    const [current, pageSize] = [Number(data.current), Number(data.pageSize)]
    // The app requests page 1 one row shorter, because the opened video counts as its first row.
    const from = Math.max(0, (current - 1) * pageSize - 1)
    // Adds the opened video to the total. With no others the total is 1 even when knobs.count is
    // set; otherwise that count replaces the real length.
    const total = 1 + (others.length && (knobs.count ?? others.length))
    return { list: whole(call, others, from, from + pageSize), pagination: { current, pageSize, total } }
  },

  'GET v3/video/front/video/playingPage': (call) => {
    const work = workOf(call.world, call.data.videoId)
    const { videoType, videoPath, videoContent, images, remark } = work
    const authorInfo = authorRow(call, authorOf(call.world, work.authorId))
    // A type 1 work that was taken down still plays for its own author, while others are refused
    // with 267.
    if (videoType === 1 && work.state === STATE.down && !authorInfo.isSelf) refuse(267, '该作品已下架')
    // For type 1 videoImage is a single picture, for type 2 the whole list. The flags are turned
    // into 0 or 1, and isLike is 0 when there is no viewer.
    return {
      videoInfo: {
        ...workCard(call.world, work),
        ...{ videoPath, videoContent, remark },
        videoImage: videoType === 1 ? images[0] : images,
        videoThemeImage: images[0],
        isSelf: Number(authorInfo.isSelf),
        isLike: Number(!!viewerOf(call)?.likeIds.includes(work.videoId)),
      },
      authorInfo: { ...authorInfo, isFollow: Number(authorInfo.isFollow) },
      goodsList: boundGoods(call.world, work),
      memberAvatar: call.guest()?.memberAvatar,
    }
  },

  'POST v3/video/front/video/updateClickNum': ({ world, data }) => void approvedWork(world, data.videoId).clickNum++,

  'POST v3/video/front/video/updateGoodsClickNum': ({ world, data }) => {
    const { goodsIds, goodsClicks } = workOf(world, data.videoId)
    // Clicks are recorded only for goods bound to the work; any other id is ignored without an
    // error. The first click starts from 0.
    const goodsId = goodsIds.find((id) => sameId(id, data.goodsId))
    if (goodsId) goodsClicks[goodsId] = (goodsClicks[goodsId] ?? 0) + 1
  },

  'POST v3/video/front/video/clickPraise': (call) => {
    const [own, work] = [ownAuthor(call), approvedWork(call.world, call.data.videoId)]
    // The toggle must come first, because the next line reads the new likeIds to decide between +1
    // and -1. A second request by the same author takes the like back.
    own.likeIds = toggled(own.likeIds, work.videoId)
    return { likeNum: (work.likeNum += own.likeIds.includes(work.videoId) ? 1 : -1) }
  },

  'POST v3/video/front/video/followAuthor': (call) => follow(call, true),
  'POST v3/video/front/video/cancelFollow': (call) => follow(call, false),

  'POST v3/video/front/video/delVideo': (call) => {
    removeWorks(call.world, [ownWork(call)])
    return say('删除成功')
  },

  'GET v3/video/front/video/labelList': ({ world }) => ({ list: world.workLabels }),

  'GET v3/video/front/video/detail': (call) => {
    const work = ownWork(call)
    const { videoName, introduction, videoContent, imageInfo, images, labelId, storeId, width, height } = work
    // Files are sent twice: as document paths, the form used for storage fields, and as full
    // addresses for display. A storeId of 0, meaning no store, becomes null.
    return {
      ...{ videoName, introduction, videoContent, imageInfo, labelId, width, height },
      labelName: call.world.workLabels.find((label) => label.labelId === labelId)?.labelName,
      storeId: storeId || null,
      storeName: storeOf(call.world, storeId)?.storeName,
      videoPath: documentPath(work.videoPath),
      videoPathUrl: work.videoPath,
      videoThemeImage: documentPath(images[0]),
      videoThemeImageUrl: images[0],
      videoImage: images.map(documentPath).join(),
      videoImageUrl: images,
      goodsList: boundGoods(call.world, work),
    }
  },

  'POST v3/video/front/video/releaseVideo': (call) => {
    const fresh = { videoId: call.world.newId(), themeId: 0, clickNum: 0, likeNum: 0, goodsClicks: {} }
    // released runs before the insertion, so a refused form adds no work. The new work goes to the
    // front of the list.
    call.world.works.unshift({ ...released(call), ...fresh, createTime: timeText() })
    return say('发布成功')
  },

  'POST v3/video/front/video/editVideo': (call) => {
    const work = ownWork(call)
    // Overwrites only the fields that released returns. The id, theme, click and like counts and
    // creation time stay, and a refused form leaves the work untouched.
    Object.assign(work, released(call, work.storeId))
    return say('编辑成功')
  },
} satisfies Answers<typeof calls>
