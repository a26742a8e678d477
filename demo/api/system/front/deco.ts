/*
 * Answers the decorated pages: the home page, points mall, topics and shop homes, and also makes
 * topic posters. For the index, the type `integral` selects the points mall; other types get the
 * topic named in `home_topic`, or the standard home page if there is none. The type `spreader`
 * then adds the fields of `promoterHome`, which replace fields of the same name.
 */
import type * as calls from '@/api/system/front/deco'
import { storeOf } from '../../../areas/goods/find'
import { decoAnswer, decoPages } from '../../../areas/home/deco'
import { pointsMall } from '../../../areas/points/deco'
import { promoterHome } from '../../../areas/promoter/deco'
import { shopHome } from '../../../areas/shop/deco'
import { topics } from '../../../areas/topic/topics'
import { webPageLink } from '../../../areas/webPages/page'
import { storePoster } from '../../../codes'
import { refuse, type Answers } from '../../../core'

export default {
  'GET v3/system/front/deco/index': ({ world, data, headers }) => ({
    ...decoAnswer(
      data.type === 'integral'
        ? pointsMall(world)
        : (topics[world.settings.home_topic]?.(world) ?? decoPages.home(world, webPageLink({ headers }))),
    ),
    ...(data.type === 'spreader' && promoterHome(world)),
    siteName: world.settings.basic_site_name,
  }),
  'GET v3/system/front/deco/special': ({ world, data }) =>
    topics[data.decoId] ? decoAnswer(topics[data.decoId](world)) : null,
  'GET v3/system/front/deco/storeIndex': ({ world, data }) => {
    const store = storeOf(world, data.storeId)
    // A missing shop and a closed one get the same refusal.
    return store && !store.closed ? shopHome(world, store) : refuse(257, '网店已关闭')
  },
  'GET v3/system/front/deco/sharePoster': async (call) => {
    // An unknown topic is refused here, while its page above answers null. A topic without a
    // poster image passes an empty path.
    const { name, posterImg = '' } = topics[call.data.decoId]?.(call.world) ?? refuse(255, '专题页不存在')
    const content = { picture: posterImg, title: name, highlight: '一起来逛', link: call.data.currentUrl }
    const { imageBase64, responseId } = await storePoster(call, content)
    return { imageBase64, responseId }
  },
  'GET v3/system/front/deco/lubotuAuth': ({ guest }) => !!guest(),
} satisfies Answers<typeof calls>
