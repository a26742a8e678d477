/*
 * Holds the rules for works: how they are looked up, who may change them, how an audit moves them
 * on, and how they appear in lists. The lookups build on `workOf`, which refuses an unknown id, so
 * callers need no check for a missing work. `approvedWork` and `ownWork` add one condition each.
 */
import { refuse, sameId, type Call } from '../../core'
import type { World } from '../../world'
import { documentUrl } from '../documents/paths'
import { goodsOf } from '../goods/find'
import { defaultProduct, goodsCard } from '../goods/goods'
import { authorNames, ownAuthor } from './authors'
import type { Work } from './records'

export const STATE = { waiting: 1, approved: 2, refused: 3, down: 4 } as const
export const AUDIT = { shop: 1, shopRefused: 2, platform: 3, passed: 4, platformRefused: 5 }

export const shownWorks = ({ works }: World) => works.filter(({ state }) => state === STATE.approved)

export const workOf = ({ works }: World, id: unknown) =>
  works.find(({ videoId }) => sameId(videoId, id)) ?? refuse(267, '该作品不存在或已被删除')

export function approvedWork(world: World, id: unknown) {
  const work = workOf(world, id)
  return work.state === STATE.approved ? work : refuse(255, '该作品未审核通过')
}

export function ownWork(call: Call) {
  const { authorId } = ownAuthor(call)
  const work = workOf(call.world, call.data.videoId)
  return work.authorId === authorId ? work : refuse(255, '只能操作自己的作品')
}

export const commentsOf = (world: World, work: Work) =>
  world.workComments.filter(({ videoId }) => videoId === work.videoId)

/**
 * Compares works by identity, so `gone` must hold the stored objects. Their comments go too,
 * because `inboxOf` expects a work for each comment. Both lists are replaced, so a reference taken
 * earlier still shows the old one.
 */
export function removeWorks(world: World, gone: Work[]) {
  world.works = world.works.filter((work) => !gone.includes(work))
  world.workComments = world.workComments.filter(({ videoId }) => !gone.some((work) => work.videoId === videoId))
}

export const urlOf = (path = '') => (path.startsWith('/img/') ? path : documentUrl(path))

/**
 * Moves a work one step on. A pass by the shop takes `auditState` from 1 to 3 and leaves `state`
 * as it is; a pass by the platform takes it from 3 to 4 and approves the work. A refusal by either
 * sets `state` to 3. Both checks come before the first write, so a rejected call changes nothing.
 */
export function auditWork(work: Work, by: 'shop' | 'platform', isPass: boolean, remark: string) {
  if (work.auditState !== AUDIT[by]) refuse(255, '该作品不在待审核状态')
  if (!isPass && !remark) refuse(255, '请输入审核意见')
  work.remark = remark
  work.auditState = isPass ? (by === 'shop' ? AUDIT.platform : AUDIT.passed) : AUDIT[`${by}Refused`]
  if (!isPass) work.state = STATE.refused
  else if (by === 'platform') work.state = STATE.approved
}

/** Returns a work as shown in lists. */
export function workCard(world: World, work: Work) {
  const { videoId, videoType, videoName, introduction, width, height, clickNum, likeNum, state, createTime } = work
  return {
    ...{ videoId, videoType, videoName, introduction, width, height, clickNum, likeNum, state, createTime },
    ...authorNames(world, work.authorId),
    videoImage: work.images[0],
    commentNum: commentsOf(world, work).length,
    goodsNum: work.goodsIds.length,
  }
}

/**
 * Goods that can't be found are left out, so the result may be shorter than the `goodsNum` of
 * `workCard`, which counts the ids.
 */
export const boundGoods = (world: World, { goodsIds }: { goodsIds: number[] }) =>
  goodsIds.flatMap((goodsId) => {
    const goods = goodsOf(world, goodsId)
    if (!goods) return []
    const { productStock } = defaultProduct(goods)
    return [{ ...goodsCard(world, goods), goodsStock: productStock, productStock }]
  })

/**
 * The line break between the two texts keeps a keyword from matching across the end of the title
 * and the start of the introduction.
 */
export const mentions = ({ videoName, introduction }: Work, keyword = '') =>
  `${videoName}\n${introduction}`.includes(keyword)
