/*
 * Lets authors list, write, delete and like comments on works, and replies to those comments.
 * Comments sit in one list for all works, each holding a flat list of its replies, so a reply is
 * found by searching across comments. Every write acts as the caller's own author: written builds
 * the shared part of a remark and raises the addressee's message counter, own guards deletion, and
 * praise toggles a like.
 */
import type * as calls from '@/api/video/front/comment'
import { authorOf, ownAuthor, toggled } from '../../../areas/works/authors'
import { commentRow, replyRow } from '../../../areas/works/comments'
import type { Remark } from '../../../areas/works/records'
import { approvedWork, commentsOf, workOf } from '../../../areas/works/works'
import { paged, refuse, sameId, say, timeText, type Answers, type Call } from '../../../core'

/**
 * Refuses instead of returning undefined, so callers can use the row without a check of their own.
 */
const byId = <Row extends Remark>(rows: Row[], id: unknown) =>
  rows.find((row) => sameId(row.id, id)) ?? refuse(255, '该评论已被删除')
const askedComment = ({ world, data }: Call) => byId(world.workComments, data.commentId)
const askedReply = ({ world, data }: Call) =>
  byId(
    world.workComments.flatMap(({ replies }) => replies),
    data.replyId,
  )

/**
 * Builds the common part of a comment or reply but does not store it; the caller must do that.
 * Blank text is refused, as is anything over 100 UTF-16 units, counted before trimming. The
 * addressee's msgNum goes up unless authors write to themselves, and only after the text has been
 * accepted.
 */
function written(call: Call, toAuthorId: number): Remark {
  const { authorId } = ownAuthor(call)
  const { content = '' } = call.data
  if (!content.trim() || content.length > 100) refuse(255, '请输入100字以内的内容')
  if (toAuthorId !== authorId) authorOf(call.world, toAuthorId).msgNum++
  return { id: call.world.newId(), authorId, content, createTime: timeText(), likedBy: [] }
}

const own = (call: Call, remark: Remark) =>
  remark.authorId === ownAuthor(call).authorId ? remark : refuse(255, '只能删除自己的评论')

/**
 * Liking twice takes the like back. The returned number is the length of the list after the
 * toggle, not a success flag.
 */
const praise = (call: Call, remark: Remark) =>
  (remark.likedBy = toggled(remark.likedBy, ownAuthor(call).authorId)).length

export default {
  'GET v3/video/front/video/comment/list': (call) => {
    const comments = commentsOf(call.world, workOf(call.world, call.data.videoId))
    return paged(
      call,
      comments.map((comment) => commentRow(call, comment)),
    )
  },
  'POST v3/video/front/video/comment/publish': (call) => {
    // Commenting requires approvedWork, while the list above looks the work up with workOf. New
    // comments go to the front of the list, whereas replies are appended to theirs.
    const { videoId, authorId } = approvedWork(call.world, call.data.videoId)
    const comment = { ...written(call, authorId), videoId, replies: [] }
    call.world.workComments.unshift(comment)
    return say('评论成功', commentRow(call, comment))
  },
  'POST v3/video/front/video/comment/reply': (call) => {
    const comment = askedComment(call)
    // A parentReplyId that is missing, 0 or not a number means the comment itself is being
    // answered. Otherwise the parent must be among this comment's replies. The parent decides only
    // who is addressed; the new reply still joins the same flat list.
    const to = Number(call.data.parentReplyId) ? byId(comment.replies, call.data.parentReplyId) : comment
    const reply = { ...written(call, to.authorId), toAuthorId: to.authorId }
    comment.replies.push(reply)
    return say('回复成功', replyRow(call, reply))
  },
  'POST v3/video/front/video/comment/del': (call) => {
    const gone = own(call, askedComment(call))
    call.world.workComments = call.world.workComments.filter((comment) => comment !== gone)
    return say('删除成功')
  },
  'POST v3/video/front/video/comment/delReply': (call) => {
    const gone = own(call, askedReply(call))
    // A reply holds no link to its comment, so the list of every comment is filtered by object
    // identity.
    for (const comment of call.world.workComments) comment.replies = comment.replies.filter((reply) => reply !== gone)
    return say('删除成功')
  },
  'POST v3/video/front/video/comment/clickPraise': (call) => praise(call, askedComment(call)),
  'POST v3/video/front/video/comment/replyClickPraise': (call) => praise(call, askedReply(call)),
} satisfies Answers<typeof calls>
