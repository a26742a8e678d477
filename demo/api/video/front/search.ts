/*
 * Searches authors, works and broadcasts by keyword and pages the matches. Works are limited to
 * the shown ones and broadcasts to the listed ones before the keyword is applied; authors are
 * narrowed to anchors when the type asks for it.
 */
import type * as calls from '@/api/video/front/search'
import { listedLives } from '../../../areas/live/lives'
import { authorRow, isAnchor } from '../../../areas/works/authors'
import { mentions, shownWorks, workCard } from '../../../areas/works/works'
import { paged, type Answers } from '../../../core'

export default {
  'GET v3/video/front/video/search/userList': (call) => {
    const rows = call.world.authors
      .filter((author) => call.data.type !== 'anchor' || isAnchor(call.world, author))
      .map((author) => authorRow(call, author))
    // The newline keeps the two fields apart: a nickname ending in "a" and an introduction
    // starting with "b" do not match "ab". An empty keyword matches every row.
    return paged(
      call,
      rows.filter((row) => `${row.memberNickname}\n${row.introduction}`.includes(call.data.keyword.trim())),
    )
  },
  'GET v3/video/front/video/search/videoList': (call) => {
    const works = shownWorks(call.world).filter((work) => mentions(work, call.data.keyword))
    return paged(
      call,
      works.map((work) => workCard(call.world, work)),
    )
  },
  'GET v3/video/front/video/search/liveList': (call) =>
    paged(
      call,
      listedLives(call.world).filter((live) => `${live.liveName}\n${live.memberNickname}`.includes(call.data.keyword)),
    ),
} satisfies Answers<typeof calls>
