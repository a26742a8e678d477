/*
 * Finds and creates the author records that stand beside members, and shapes them for responses. A
 * record comes into being when a member's author is first asked for, so `authorOfMember` may
 * change the world, while `authorOf` only looks up and refuses an unknown id. Name and avatar are
 * read from the member at each call rather than stored with the author.
 */
import { refuse, sameId, type Call } from '../../core'
import type { World } from '../../world'
import { memberOf } from '../account/find'
import type { Author } from './records'

export const PERMISSION = { none: 0, applied: 1, given: 2, refused: 3, withdrawn: 4 }
/**
 * Indexed by the `PERMISSION` values, so the order must match them: 2 gives '正常发布'.
 */
export const PERMISSION_NAMES = ['申请发布权限', '发布权限审核中', '正常发布', '申请未通过', '禁止发布']

export const authorIdOf = (memberId: number) => memberId + 50_000

export const newAuthor = (memberId: number): Author => ({
  authorId: authorIdOf(memberId),
  memberId,
  introduction: '',
  backgroundImage: '',
  permissionState: PERMISSION.none,
  remark: '',
  forbidReason: '',
  msgNum: 0,
  followIds: [],
  likeIds: [],
})

export function authorOfMember({ authors }: World, memberId: number) {
  // `push` returns the new length, so minus 1 it is the index of the record just added. Callers
  // get the stored object and may change it.
  return authors.find((author) => author.memberId === memberId) ?? authors[authors.push(newAuthor(memberId)) - 1]
}

export const authorOf = ({ authors }: World, id: unknown) =>
  authors.find(({ authorId }) => sameId(authorId, id)) ?? refuse(255, '作者不存在')

export const ownAuthor = ({ world, member }: Call) => authorOfMember(world, member().memberId)

/** Returns the caller as an author; `undefined` for a guest. */
export const viewerOf = (call: Call) => call.guest() && ownAuthor(call)

/** Returns the author named in the request, else the caller. */
export const askedAuthor = (call: Call) =>
  call.data.authorId ? authorOf(call.world, call.data.authorId) : ownAuthor(call)

/** Whether an author owns a shop. Only shop owners can broadcast live. */
export const isAnchor = (world: World, { memberId }: Author) => !!memberOf(world, memberId).storeId

export const fansOf = ({ authors }: World, { authorId }: Author) =>
  authors.filter(({ followIds }) => followIds.includes(authorId))

export function authorNames(world: World, authorId: number) {
  const { memberName, memberNickName, memberAvatar } = memberOf(world, authorOf(world, authorId).memberId)
  return { authorId, memberName, memberNickname: memberNickName, memberAvatar }
}

export function authorRow(call: Call, author: Author) {
  const viewer = viewerOf(call)
  // `isSelf` compares object identity, so `author` must be the stored record and not a copy.
  return {
    ...authorNames(call.world, author.authorId),
    introduction: author.introduction,
    fansNum: fansOf(call.world, author).length,
    isSelf: viewer === author,
    isFollow: !!viewer?.followIds.includes(author.authorId),
  }
}

/**
 * Returns a new list, with an added id in front to keep the newest first: for [3, 1], toggling 1
 * gives [3] and toggling 2 gives [2, 3, 1].
 */
export const toggled = (ids: number[], id: number) =>
  ids.includes(id) ? ids.filter((one) => one !== id) : [id, ...ids]
