import { computed, ref } from 'vue'
import { goodsShareSharePosters } from '@/api/goods/front/share'
import { usePoster } from '@/components/share/poster'
import { containerBridge } from '@/platform/host'
import { usePage } from '@/platform/page'
import { pictureOf } from '@/utils/pictureAnswer'
import type { GoodsPage } from '../state'
import { containerLink, pageCard, posterQuery, smallImage, weChatLink } from './rules'

/** Provides sharing for the storefront's goods page. `GoodsShare.vue` shows it. */
export function useGoodsShare({ state, onLoaded, onChosen }: GoodsPage) {
  const open = ref(false)
  // Load the picture here: WeChat would load it without the login, and the poster would not name the member who shares.
  const poster = usePoster(async () => ({ picture: await pictureOf(goodsShareSharePosters(posterQuery(state))) }))
  // Each product has its own poster. The share sheet loads it when needed.
  onLoaded(poster.drop)
  onChosen(poster.drop)
  usePage().on('share', (to) => pageCard(state, to))

  function goShare() {
    const bridge = containerBridge()
    if (!bridge) return void (open.value = true)
    const log = (outcome: unknown) => console.log('shareWebpage', outcome)
    try {
      bridge.shareWebpage({ data: containerLink(state), scene: 'WXSession', success: log, fail: log })
    } catch (failure) {
      log(failure)
    }
  }

  function shared(what: 'link' | 'poster') {
    const goods = state.goodsData
    if (what === 'link' && goods) state.goodsData = { ...goods, shareImage: smallImage(goods.shareImage) }
  }

  return { open, poster, link: computed(() => weChatLink(state)), goShare, shared }
}
