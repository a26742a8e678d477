import { computed, reactive, ref, shallowRef } from 'vue'
import {
  commentClickPraise,
  commentDel,
  commentDelReply,
  commentList,
  commentPublish,
  commentReply,
  commentReplyClickPraise,
  type Remark,
  type VideoComment,
  type VideoReply,
} from '@/api/video/front/comment'
import { modal, toast } from '@/platform/ui'
import { isSignedIn } from '@/utils/login'
import { requireLogin } from '@/utils/loginGate'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'
import { isOn } from '../rules'

const FOLDED = 3

/** Settings of the two comment panels. `sentAt`: time of the last send in whole seconds, to allow one per second. */
const KINDS = {
  player: { pageSize: 5, folds: false, sentAt: 0 },
  post: { pageSize: 10, folds: true, sentAt: 0 },
}

export interface CommentsOf {
  kind: keyof typeof KINDS
  videoId: Id
  /** Called after a comment was added (1) or deleted (-1). */
  recount(step: 1 | -1): void
}

type Thread = VideoComment & { replyList: VideoReply[] }

interface Target {
  commentId: Id
  replyId?: Id
  memberNickname: string
}

type Row = Remark & Partial<Pick<VideoComment, 'commentId'> & Pick<VideoReply, 'replyId'>>
const idOf = ({ commentId, replyId }: Pick<Row, 'commentId' | 'replyId'>) => replyId ?? commentId

export const writerOf = ({ authorName, fromAuthorName }: Remark) => authorName || fromAuthorName || ''

const threadOf = (comment: VideoComment): Thread => reactive({ ...comment, replyList: comment.replyList ?? [] })

/** Loads a work's comments, and sends, likes and deletes them. */
export function useComments({ kind, videoId, recount }: CommentsOf) {
  const panel = KINDS[kind]
  const added = shallowRef<Thread[]>([])
  const deleted = reactive(new Set<Id>())
  const deletedReplies = reactive(new Set<Id>())
  const unfolded = reactive(new Set<Id>())
  const input_val = ref('')
  const replyInfo = shallowRef<Target>()

  const list = usePagedList(commentList, {
    pageSize: panel.pageSize,
    onBottom: false,
    report: sayNothing,
    query: () => ({ videoId }),
    read(data) {
      unfolded.clear()
      return { rows: (data.list ?? []).map(threadOf), hasMore: hasMorePages(data.pagination) }
    },
  })

  // Avoid duplicates: a new comment moves loaded rows to the next page, and later appears in the list itself.
  const comments = computed(() => {
    const seen = new Set(deleted)
    const listed = new Set(list.rows.map(({ commentId }) => commentId))
    const fresh = added.value.filter(({ commentId }) => !listed.has(commentId))
    return [...fresh, ...list.rows].filter(({ commentId }) => !seen.has(commentId) && seen.add(commentId))
  })

  const repliesTo = ({ replyList }: Thread) => replyList.filter(({ replyId }) => !deletedReplies.has(replyId))
  const canFold = (comment: Thread) => panel.folds && repliesTo(comment).length > FOLDED
  const repliesOf = (comment: Thread) =>
    repliesTo(comment).slice(0, canFold(comment) && !unfolded.has(comment.commentId) ? FOLDED : undefined)
  const toggleFold = ({ commentId }: Thread) => unfolded.delete(commentId) || unfolded.add(commentId)

  function replyComment(comment: Thread, reply?: VideoReply) {
    if (!isSignedIn()) return void toast('需要登录才能回复哦')
    return (replyInfo.value = {
      commentId: comment.commentId,
      replyId: reply?.replyId,
      memberNickname: writerOf(reply ?? comment),
    })
  }

  /** Id of the comment or reply that the last tap on "发送" replied to. */
  let meant: Id | undefined

  function sendReplyComment(sent: () => void) {
    meant = idOf(replyInfo.value ?? {})
    const second = Math.floor(Date.now() / 1000)
    if (!(kind === 'post' ? input_val.value.trim() : input_val.value) || second === panel.sentAt) return
    panel.sentAt = second
    if (requireLogin()) return send(sent)
  }

  /** Prevents duplicates. An earlier send has arrived if the list has a new comment by this member with this text. */
  function sendingOf(content: string, { commentId, replyId }: Partial<Target> = {}) {
    const remarksIn = (threads: VideoComment[]): Row[] =>
      commentId ? (threads.find((one) => one.commentId === commentId)?.replyList ?? []) : threads
    const known = remarksIn(comments.value).map(idOf)
    const isNew = (one: Row) => isOn(one.isSelf) && one.content === content && !known.includes(idOf(one))
    return duplicateGuard('comment', [videoId, commentId, replyId, content].join('_'), {
      question: '上次发送的结果尚未确认，可能已经成功，仍要发送吗？',
      arrived: async () =>
        remarksIn(await rowsOf(commentList({ videoId, current: 1, pageSize: panel.pageSize }))).some(isNew) ||
        undefined,
    })
  }

  const send = useSubmit(
    async (sent: () => void) => {
      const [content, target] = [input_val.value, replyInfo.value]
      const sending = sendingOf(content, target)
      if (target) {
        const { commentId, replyId = 0 } = target
        const reply = await sending.send(() => dataOf(commentReply({ content, commentId, parentReplyId: replyId })))
        // Find the comment again: a reload may have replaced its object.
        if (reply) comments.value.find((comment) => comment.commentId === commentId)?.replyList.push(reply)
        else void list.refresh()
        unfolded.add(commentId)
      } else {
        const comment = await sending.send(() => dataOf(commentPublish({ content, videoId })))
        if (comment) added.value = [threadOf(comment), ...added.value]
        else void list.refresh()
        recount(1)
      }
      const next = idOf(replyInfo.value ?? {})
      const isElse = !!next && next !== idOf(target ?? {})
      // Keep the text if the user has changed it, or has also tried to send it as a reply to another comment.
      if (input_val.value !== content || (isElse && next === meant)) return
      input_val.value = ''
      if (isElse) return
      replyInfo.value = undefined
      sent()
    },
    // The same text cannot be sent twice at once. The target does not count: closing the keyboard clears it.
    { each: () => input_val.value },
  )

  const like = useSubmit(
    async (comment: Thread, reply?: VideoReply) => {
      if (!requireLogin()) return
      const row = reply ?? comment
      const call = reply
        ? commentReplyClickPraise({ replyId: reply.replyId })
        : commentClickPraise({ commentId: comment.commentId })
      row.likeNum = await dataOf(call, row.likeNum)
      row.isLike = !isOn(row.isLike)
    },
    { each: (comment, reply) => reply ?? comment },
  )

  const delCom = useSubmit(
    async (comment: Thread, reply?: VideoReply) => {
      if (!(await modal({ about: (reply ?? comment).content, content: '确认删除该评论？' }))) return
      const { commentId } = comment
      toast((await accepted(reply ? commentDelReply({ replyId: reply.replyId }) : commentDel({ commentId }))).msg)
      const target = replyInfo.value
      if (reply ? target?.replyId === reply.replyId : target?.commentId === commentId) replyInfo.value = undefined
      if (reply) return void deletedReplies.add(reply.replyId)
      deleted.add(commentId)
      recount(-1)
      // The following rows have moved up, so the next page would skip one.
      if (list.state !== 'no_more_data') void list.refresh()
    },
    { each: (comment, reply) => idOf(reply ?? comment) },
  )

  return {
    list,
    comments,
    unfolded,
    input_val,
    replyInfo,
    canFold,
    repliesOf,
    toggleFold,
    replyComment,
    sendReplyComment,
    like,
    delCom,
  }
}
