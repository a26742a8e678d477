/*
 * Builds the starting data of the live area: labels, anchors and broadcasts. Stores are the common
 * key, as `ownerOf` turns a store id into the member from whom the author id is made. The world
 * must already hold its stores before `makeAnchors` runs, and its stores and goods before
 * `makeLives` runs.
 */
import { clips } from '../../clips'
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { authorIdOf, newAuthor, PERMISSION } from '../works/authors'
import type { Author } from '../works/records'
import { BANNED, LIVE, type Live } from './records'

export const makeLabels = () =>
  ['产地直击', '乡村手艺', '赶大集'].map((labelName, at) => ({ labelId: at + 1, labelName }))

const INTRODUCTIONS: Record<number, string> = {
  101: '每周六晚八点，替你挑遍全墟的好货',
  102: '果子熟了就开播',
  103: '天不亮下地，镜头跟着走',
  104: '苗岭的山货，晒场上见',
  105: '从稻田到油坊，都给你看',
  106: '炒了三十年茶',
  107: '鸡在山上跑，蛋在草里捡',
  108: '船一靠岸就开播',
  109: '一针一线，边做边聊',
  110: '竹子在我手里听话',
  111: '种地的难题，来直播间问',
  112: '',
}

/**
 * The `!` relies on the id belonging to an existing store. An unknown id would throw when
 * `memberId` is read.
 */
const ownerOf = ({ stores }: World, id: number) => stores.find(({ storeId }) => storeId === id)!.memberId

/**
 * `Object.entries` returns integer keys in ascending order, so each anchor follows the owners of
 * the stores with smaller ids. The anchor of 101 follows nobody, the anchor of 103 follows those
 * of 101 and 102.
 */
export const makeAnchors = (world: World): Author[] =>
  Object.entries(INTRODUCTIONS).map(([storeId, introduction], at, all) => ({
    ...newAuthor(ownerOf(world, Number(storeId))),
    permissionState: PERMISSION.given,
    introduction,
    followIds: all.slice(0, at).map(([other]) => authorIdOf(ownerOf(world, Number(other)))),
  }))

type Row = [
  name: string,
  picture: string,
  viewers: number,
  state: number,
  storeId: number,
  goods: number,
  more?: Partial<Live>,
]

/**
 * Spread into a row, this replaces the store's owner as the author, while the row's `storeId`
 * still selects the goods.
 */
const own = { authorId: authorIdOf(OWNER) }
const craft = { labelId: 2 }
/**
 * `join()` without an argument puts commas between the addresses, so two clips become one
 * comma-separated string.
 */
const replay = (...played: { url: string }[]) => ({ replayUrl: played.map(({ url }) => url).join() })
const NOTICE = '今早六点靠的岸，下单当天冰鲜发出。请在直播间内下单，不要私下转账。'
const { announced, onAir, recording, deleted } = LIVE

/**
 * The position of a row decides its `liveId`, counted from 701. The eighth row names its own id in
 * `/streams/708/lantern.flv`, so a row inserted above it would break that address.
 */
const ROWS: Row[] = [
  [
    '老梁在果园：今早摘的红富士',
    'red-apple-green',
    38_260,
    onAir,
    102,
    3,
    { film: 'orchard.live.mp4', ...replay(clips.orchard) },
  ],
  [
    '阿福渔家出海回来了',
    'fish-blue',
    1875,
    onAir,
    108,
    3,
    { film: 'fish.live.mp4', liveNotice: NOTICE, ...replay(clips.fish) },
  ],
  ['绣娘教你纳鞋底', 'thread-pink', 642, LIVE.replay, 109, 2, { ...own, ...craft, ...replay(clips.tour, clips.tea) }],
  ['茶山采春茶', 'teapot-green', 1208, announced, 106, 3, own],
  ['割蜜现场', 'honey-pot-yellow', 930, recording, 104, 3, { ...own, ...replay(clips.honey) }],
  [
    '晒秋好天气',
    'ear-of-corn-yellow',
    415,
    LIVE.replay,
    105,
    3,
    { ...own, playState: BANNED, forbidReason: '直播中引导站外交易' },
  ],
  ['年前扎灯笼', 'red-paper-lantern-rose', 288, deleted, 110, 3, { ...own, ...craft }],
  [
    '李师傅扎灯笼，一晚上一对',
    'red-paper-lantern-peach',
    2140,
    LIVE.replay,
    110,
    1,
    { ...craft, replayUrl: '/streams/708/lantern.flv' },
  ],
  ['年货大集：全墟好货一场看完', 'basket-sand', 9620, LIVE.replay, 101, 120],
  ['冬闲聊种地，有问必答', 'tractor-green', 530, LIVE.replay, 111, 0, replay(clips.field)],
  ['霜打的青菜，现割现发', 'leafy-green-mint', 860, LIVE.replay, 103, 2],
  ['苗岭晒场上的干辣椒', 'hot-pepper-peach', 1320, LIVE.replay, 104, 3],
  ['新米下机，头一锅饭', 'sheaf-of-rice-yellow', 2480, LIVE.replay, 105, 3],
  ['老周炒茶：杀青看手上功夫', 'teapot-mint', 1730, LIVE.replay, 106, 2, replay(clips.tea)],
  ['上山捡鸡蛋', 'rooster-cream', 3050, LIVE.replay, 107, 3],
  ['外婆的桃酥出炉了', 'cookie-peach', 1190, LIVE.replay, 112, 3],
  ['开海第一网梭子蟹', 'crab-blue', 4410, LIVE.replay, 108, 1, replay(clips.fish)],
  ['葡萄园里剪头茬', 'grapes-sky', 970, LIVE.replay, 102, 2],
]

export function makeLives(world: World): Live[] {
  const onSale = world.goods.filter(({ state }) => state === 3)
  // `more` is spread last, so a row can replace any computed value, such as the default replay
  // clip. A count above 99 takes goods of all stores instead of one. The minutes of `playbackTime`
  // reach 22 + 17 * 2 = 56 in the last row; a twentieth row would get the invalid minute 60.
  return ROWS.map(([liveName, picture, viewingNum, liveState, storeId, count, more], at) => ({
    ...{ liveId: 701 + at, authorId: authorIdOf(ownerOf(world, storeId)), labelId: 1, liveName, liveState, viewingNum },
    ...{ liveCover: `/img/cover/${picture}.svg`, liveNotice: '', playState: 1, forbidReason: '' },
    playbackTime: liveState === LIVE.replay ? `00:${22 + at * 2}:16` : '',
    popularityNum: Math.round(viewingNum / 3),
    goodsIds: onSale
      .filter((goods) => count > 99 || goods.storeId === storeId)
      .slice(0, count)
      .map(({ goodsId }) => goodsId),
    createTime: timeText(Date.now() - (liveState === onAir ? at + 1 : at * 26 + 1) * HOUR),
    ...(liveState === LIVE.replay && replay(clips.tour)),
    ...more,
  }))
}
