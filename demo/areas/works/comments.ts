/*
 * Turns stored comments and replies into rows for the current viewer, and gathers an author's
 * inbox. Both kinds share `remarkRow`, which adds the writer's name and avatar and whether the
 * viewer wrote or liked the text; the other functions add ids and the addressee.
 */
import type { Call } from '../../core'
import { authorNames, viewerOf } from './authors'
import type { Remark, WorkComment } from './records'

function remarkRow(call: Call, { authorId, content, createTime, likedBy }: Remark) {
  // A guest gets 0, which `authorIdOf` can't produce from a positive member id, so `isSelf` and
  // `isLike` come out as 0.
  const viewerId = viewerOf(call)?.authorId ?? 0
  const { memberNickname, memberAvatar } = authorNames(call.world, authorId)
  return {
    ...{ authorId, content, createTime, memberAvatar },
    authorName: memberNickname,
    isSelf: Number(viewerId === authorId),
    isLike: Number(likedBy.includes(viewerId)),
    likeNum: likedBy.length,
  }
}

export function replyRow(call: Call, reply: WorkComment['replies'][number]) {
  // Takes `authorName` out of the row, because a reply carries it as `fromAuthorName`.
  const { authorName, ...row } = remarkRow(call, reply)
  const toAuthorName = authorNames(call.world, reply.toAuthorId).memberNickname
  return { ...row, replyId: reply.id, fromAuthorName: authorName, toAuthorName }
}

export const commentRow = (call: Call, comment: WorkComment) => ({
  ...remarkRow(call, comment),
  commentId: comment.id,
  replyList: comment.replies.map((reply) => replyRow(call, reply)),
})

/** Returns other members' comments on an author's works, and their replies to the author, newest first. */
export function inboxOf(call: Call, authorId: number) {
  return call.world.workComments
    .flatMap((comment) => {
      // Relies on every comment still having its work: a missing one would throw on the next read.
      // `removeWorks` therefore deletes both together.
      const work = call.world.works.find(({ videoId }) => videoId === comment.videoId)!
      const about = {
        videoId: work.videoId,
        videoType: work.videoType,
        videoImage: work.images[0],
        commentId: comment.id,
      }
      // Replies to the author count under anyone's work, comments only under the author's own.
      const replies = comment.replies.filter(({ toAuthorId }) => toAuthorId === authorId)
      return [
        ...(work.authorId === authorId ? [{ ...about, ...remarkRow(call, comment), msgType: 'comment' }] : []),
        ...replies.map((reply) => ({ ...about, ...remarkRow(call, reply), msgType: 'reply', replyId: reply.id })),
      ]
    })
    .filter((message) => message.authorId !== authorId)
    .sort((a, b) => b.createTime.localeCompare(a.createTime))
}
