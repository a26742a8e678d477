/*
 * Serves live broadcasts to viewers and lets anchors run them. A broadcast starts with
 * publishLive, which stores it as announced; getLivePath then calls goOnAir and puts the result
 * into the push address, and stopLive hands it to endLive. The last two go through ownLive, while
 * the viewing handlers use liveOf or filter the world's lives. What playingPage returns depends on
 * the live's current state.
 */
import type * as calls from '@/api/video/front/live'
import { goodsOf } from '../../../areas/goods/find'
import { cardWithGoods, endLive, goOnAir, listedLives, liveCard, liveOf, ownLive } from '../../../areas/live/lives'
import { BANNED, LIVE } from '../../../areas/live/records'
import {
  authorNames,
  authorOf,
  authorRow,
  isAnchor,
  ownAuthor,
  PERMISSION,
  viewerOf,
} from '../../../areas/works/authors'
import { boundGoods, urlOf } from '../../../areas/works/works'
import { appLink, drawPoster } from '../../../codes'
import { ids, paged, refuse, sameId, timeText, whole, type Answers, type Routes } from '../../../core'

export default {
  'GET v3/video/front/video/live/playbackList': (call) => {
    const { world, data } = call
    const lives = world.lives.filter(({ authorId }) => sameId(authorId, data.authorId))
    return paged(
      call,
      lives.map((live) => cardWithGoods(world, live)),
    )
  },

  'GET v3/video/front/video/live/list': (call) => {
    const { world, data } = call
    if (world.settings.live_switch !== '1') refuse(258, '直播模块暂未开启')
    // The same route has two answers: without a labelId it returns just the labels, and with one a
    // page of that label's lives.
    if (!data.labelId) return { labelList: world.liveLabels }
    const { list, pagination } = paged(
      call,
      listedLives(world).filter(({ labelId }) => sameId(labelId, data.labelId)),
    )
    return { liveList: list, pagination }
  },

  'GET v3/video/front/video/live/playingPage': (call) => {
    const { world, data } = call
    const live = liveOf(world, data.liveId)
    const { liveId, liveState, viewingNum, popularityNum } = live
    const anchor = authorRow(call, authorOf(world, live.authorId))
    const viewer = viewerOf(call)
    // A stream recorded here, with at least one segment, takes precedence over the live's stored
    // replayUrl. The value is sent only in the replay state; otherwise replayUrl is an empty
    // string.
    const recorded = world.liveStreams[liveId]?.segments.length ? `/streams/${liveId}/replay.m3u8` : live.replayUrl
    // The order of the spreads matters: the anchor's fields overwrite fields of the same name on
    // the card, and isSelf must follow them to replace the flag with 0 or 1.
    return {
      ...liveCard(world, live),
      ...anchor,
      isSelf: Number(anchor.isSelf),
      author: viewer && { authorId: viewer.authorId },
      shareLiveCover: appLink(call, live.liveCover),
      pullUrl: appLink(call, `streams/${liveId}/live.m3u8`),
      replayUrl: liveState === LIVE.replay ? recorded : '',
      clickNum: viewingNum,
      likeNum: popularityNum,
      ...(liveState === LIVE.recording && { live: { like_num: popularityNum, click_num: viewingNum } }),
      ...(live.playState === BANNED && { msg: { msg: '该直播已被禁止', remark: live.forbidReason } }),
    }
  },

  'GET v3/video/front/video/live/goodsList': (call) => {
    const live = liveOf(call.world, call.data.liveId)
    // The clicks are derived from the viewers and the position, not counted. With 100 viewers the
    // first three goods show 25, 20 and 16.
    const rows = boundGoods(call.world, live).map((goods, at) => ({
      ...goods,
      clickNum: Math.floor(live.viewingNum / (at + 4)),
    }))
    return paged(call, rows)
  },

  'GET v3/video/front/video/live/labelList': (call) => whole(call, call.world.liveLabels),

  'POST v3/video/front/video/live/publishLive': (call) => {
    const { world, data } = call
    const author = ownAuthor(call)
    // Being an anchor is not enough: an author whose permission was withdrawn is refused as well.
    if (!isAnchor(world, author) || author.permissionState === PERMISSION.withdrawn) refuse(255, '您还没有直播权限')
    const label = world.liveLabels.find(({ labelId }) => sameId(labelId, data.labelId))
    if (!label || !data.liveName?.trim() || !data.liveCover) refuse(255, '直播信息不完整')
    // One unknown goods id refuses the whole broadcast. All checks come before the insertion
    // below, so a refusal leaves no half-made live behind.
    const goodsIds = ids(data.goodsIds).map((id) => goodsOf(world, id)?.goodsId ?? refuse(255, '商品不存在或已下架'))
    // A setting that is 0, missing or not a number means no limit, since the comparison with 0
    // then fails.
    const most = Number(world.settings.live_bind_goods_num)
    if (most > 0 && goodsIds.length > most) refuse(255, `最多能选择${most}件商品`)
    const liveId = world.newId()
    world.lives.unshift({
      ...{ liveId, authorId: author.authorId, labelId: label.labelId, goodsIds, createTime: timeText() },
      ...{ liveName: data.liveName, liveCover: urlOf(data.liveCover), liveNotice: '', liveState: LIVE.announced },
      ...{ playState: 1, forbidReason: '', playbackTime: '', viewingNum: 0, popularityNum: 0 },
    })
    return liveId
  },

  'POST v3/video/front/video/live/getLivePath': (call) => {
    const live = ownLive(call)
    return { livePath: appLink(call, `streams/${live.liveId}/push?secret=${goOnAir(call.world, live)}`) }
  },

  'POST v3/video/front/video/live/stopLive': (call) => endLive(call.world, ownLive(call)),
} satisfies Answers<typeof calls>

/**
 * Kept apart from the routes above because these are checked against the general Routes type
 * instead of the declared calls. The poster carries the live's cover and title, the author's
 * nickname as highlight and a link to the live.
 */
export const untyped = {
  'GET v3/video/front/video/live/share/shareImage': (call) => {
    const { liveId, liveCover, liveName, authorId } = liveOf(call.world, call.data.liveId)
    const highlight = authorNames(call.world, authorId).memberNickname
    return drawPoster(call, {
      picture: liveCover,
      title: liveName,
      highlight,
      link: `extra/live/livePlay?live_id=${liveId}`,
    })
  },
} satisfies Routes
