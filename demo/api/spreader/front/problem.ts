/*
 * Serves questions and answers for promoters from two fixed lists. A page first gets the
 * categories, then the problems of one category, and last a single problem with its answer passed
 * through escaped.
 */
import type * as calls from '@/api/spreader/front/problem'
import { categories, problems } from '../../../areas/promoter/questions'
import { escaped, paged, refuse, sameId, type Answers } from '../../../core'

export default {
  'GET v3/spreader/front/problemCategory/list': (call) => paged(call, categories),
  'GET v3/spreader/front/problem/list': (call) =>
    paged(
      call,
      problems.filter((one) => sameId(one.categoryId, call.data.categoryId)),
    ),
  'GET v3/spreader/front/problem/detail': ({ data }) => {
    // An unknown problemId is refused, so the fields below can be read without a check.
    const found = problems.find((one) => sameId(one.problemId, data.problemId)) ?? refuse(255, '问题不存在')
    return { problemContent: found.problemContent, problemReply: escaped(found.answer) }
  },
} satisfies Answers<typeof calls>
