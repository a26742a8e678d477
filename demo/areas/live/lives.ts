import type { World } from '../../world'
import { authorNames } from '../works/authors'
import type { Live } from './records'

const STATE_NAMES = ['', '预告', '直播中', '录制中', '回放', '已删除']

/** A live as lists show it. */
export const liveCard = (world: World, { goodsIds, ...live }: Live) => ({
  ...live,
  ...authorNames(world, live.authorId),
  liveStateValue: STATE_NAMES[live.liveState],
  goodsNum: goodsIds.length,
})
