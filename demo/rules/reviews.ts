/*
 * Tests reviews with named conditions, which both choose the reviews to page and produce the
 * counts.
 */
import { paged, type Call } from '../core'
import type { Review } from '../world'

/**
 * The score bands do not overlap: 4 is high, 3.9 and 2 are middle, 1.9 is low. A review with
 * pictures also counts in its band.
 */
const kinds: Record<string, (review: Review) => boolean> = {
  hasPic: (review) => review.images.length > 0,
  high: (review) => review.score >= 4,
  middle: (review) => review.score >= 2 && review.score < 4,
  low: (review) => review.score < 2,
}

/** One page of a goods' reviews with the counts of all kinds. */
export function reviewSummary(call: Call, goodsId: number) {
  const all = call.world.reviews.filter((review) => review.goodsId === goodsId)
  // Counts run over all reviews of the goods, so they stay the same whichever kind is requested.
  const count = (kind: string) => all.filter(kinds[kind]).length
  return {
    ...paged(call, kinds[call.data.type] ? all.filter(kinds[call.data.type]) : all),
    commentsCount: all.length,
    highPercent: `${all.length ? Math.round((count('high') / all.length) * 100) : 0}%`,
    hasPicCount: count('hasPic'),
    highCount: count('high'),
    middleCount: count('middle'),
    lowCount: count('low'),
  }
}
