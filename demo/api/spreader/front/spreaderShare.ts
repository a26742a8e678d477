/*
 * Binds the calling member to the promoter named in the request. Recording a share just looks up
 * the caller's promoter and answers nothing.
 */
import type * as calls from '@/api/spreader/front/spreaderShare'
import { bind, ownPromoter } from '../../../areas/promoter/promoters'
import { say, type Answers } from '../../../core'

export default {
  'POST v3/spreader/front/spreaderShare/editRelation': ({ world, data, member }) =>
    say(bind(world, member(), data.spreaderMemberId)),
  'POST v3/spreader/front/spreaderShare/addRecord': (call) => void ownPromoter(call),
} satisfies Answers<typeof calls>
