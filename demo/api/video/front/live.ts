import type * as calls from '@/api/video/front/live'
import { liveCard } from '../../../areas/live/lives'
import { boundGoods } from '../../../areas/works/works'
import { paged, sameId, type Answers } from '../../../core'

export default {
  'GET v3/video/front/video/live/playbackList': (call) => {
    const { world, data } = call
    const lives = world.lives.filter(({ authorId }) => sameId(authorId, data.authorId))
    return paged(
      call,
      lives.map((live) => ({ ...liveCard(world, live), goodsList: boundGoods(world, live) })),
    )
  },
} satisfies Answers<typeof calls>
