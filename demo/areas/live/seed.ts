import { timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { authorIdOf } from '../works/authors'
import type { Live } from './records'

const ROWS: [name: string, picture: string, viewers: number, state: number, memberId: number, playState?: number][] = [
  ['老梁在果园：今早摘的红富士', 'red-apple-green', 3260, 2, OWNER],
  ['阿福渔家出海回来了', 'fish-blue', 1875, 2, 1004],
  ['绣娘教你纳鞋底', 'thread-pink', 642, 4, OWNER],
  ['茶山采春茶', 'teapot-green', 1208, 1, OWNER],
  ['割蜜现场', 'honey-pot-yellow', 930, 3, OWNER],
  ['晒秋好天气', 'ear-of-corn-yellow', 415, 4, OWNER, 2],
  ['年前扎灯笼', 'red-paper-lantern-rose', 288, 5, OWNER],
]

export const makeLives = ({ goods }: World): Live[] =>
  ROWS.map(([liveName, picture, viewingNum, liveState, memberId, playState = 1], at) => ({
    ...{ liveId: 701 + at, authorId: authorIdOf(memberId), liveName, liveState, playState, viewingNum },
    liveCover: `/img/cover/${picture}.svg`,
    playbackTime: liveState === 4 ? `00:${30 + at * 4}:16` : '',
    popularityNum: Math.round(viewingNum / 3),
    goodsIds: goods
      .filter(({ storeId, state }) => storeId === 102 + at && state === 3)
      .slice(0, 3)
      .map(({ goodsId }) => goodsId),
    createTime: timeText(Date.now() - (at * 26 + 1) * 3_600_000),
  }))
