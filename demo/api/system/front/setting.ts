/*
 * Serves settings and a fixed list of covers. Settings come back in the order of the names sent,
 * and an unset one gives an empty text to keep its position.
 */
import type * as calls from '@/api/system/front/setting'
import { ids, paged, type Answers } from '../../../core'

export default {
  'GET v3/system/front/setting/getSettings': ({ world, data }) =>
    ids(data.names).map((name) => world.settings[name] ?? ''),
  'GET v3/system/front/setting/getBlessingCoverList': (call) =>
    paged(
      call,
      ['red-envelope-rose', 'honey-pot-cream', 'cherry-blossom-mint', 'basket-peach'].map((name, at) => ({
        coverId: at + 1,
        coverPath: `/img/cover/${name}.svg`,
      })),
    ),
} satisfies Answers<typeof calls>
