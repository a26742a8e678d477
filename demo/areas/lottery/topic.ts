/*
 * Builds the lottery page from the world's draws: each draw becomes a linked banner, the first two
 * go into one picture block and the rest into a second.
 */
import type { World } from '../../world'
import type { DecoPage } from '../home/deco'
import { banner, link, pictures, wide } from '../home/decoParts'

const PICTURES = ['red-envelope-rose', 'coin-cream', 'candy-peach', 'tangerine-sky', 'basket-mint']

/** Returns the page behind "幸运抽奖" on the home page. It lists every draw. */
export function drawTopic({ draws }: World): DecoPage {
  // Pictures repeat after five draws, and a non-zero price wins over integralUse for the subtitle.
  const entries = draws.map(({ drawId, name, integralUse, price }, at) => ({
    ...wide,
    img: banner(
      PICTURES[at % PICTURES.length],
      name,
      price ? '建行生活专享' : integralUse ? `${integralUse}积分一次` : '不花积分',
    ),
    ...link('draw', drawId, { drawId }),
  }))
  return {
    decoId: 61,
    name: '幸运抽奖',
    posterImg: '/img/goods/red-envelope-trio-rose.svg',
    items: [pictures(1, entries.slice(0, 2)), pictures(2, entries.slice(2))],
  }
}
