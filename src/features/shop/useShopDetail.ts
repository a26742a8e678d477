import { computed, ref } from 'vue'
import { followStoreEdit } from '@/api/member/front/followStore'
import { storeDetail } from '@/api/seller/front/store'
import { bus, router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { requireLogin } from '@/utils/loginGate'
import { accepted, dataOf, isOutcomeUnknown, reportFailure } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import { unionOf, type ShopEntry } from './rules'

/** Loads the shop's record, and follows or unfollows the shop. */
export function useShopDetail({ vid, listed }: ShopEntry) {
  const followNumber = ref(0)
  /** Follow state after the member's last change. It takes precedence over reloaded records. */
  const changed = ref<boolean>()

  const detail = useLoad(() => dataOf(storeDetail({ storeId: vid })), {
    immediate: false,
    onLoad(shop) {
      followNumber.value = Number(listed?.follow ?? shop.followNumber) || 0
      ryxStatEvent({ behaviorType: 'spv', storeId: vid, ...unionOf(shop) })
    },
  })
  const follows = computed(() => changed.value ?? String(detail.data?.isFollow) === 'true')

  bus.on('storeFollowChange', ({ storeId, isFollow }) => {
    if (String(storeId) === vid) changed.value = !!isFollow
  })

  /** Follows or unfollows the shop. `then` runs instead of the toast with the backend's message. */
  const setFollow = useSubmit(follow, {
    report(failure) {
      reportFailure(failure)
      if (!isOutcomeUnknown(failure)) return
      changed.value = undefined
      void detail.reload()
    },
  })

  async function follow(isCollect: boolean, then?: () => void) {
    if (!requireLogin() || !detail.data) return
    // Read this before the request: the member may go back before the response arrives.
    const { below } = router
    const { msg } = await accepted(followStoreEdit({ storeIds: vid, isCollect }))
    if (then) then()
    else toast(msg)
    changed.value = isCollect
    if (listed) bus.emit('uploadCollect', { index: listed.index, state: isCollect })
    // The page below may list the shop with its number of followers.
    below?.invalidate()
    followNumber.value = Math.max(0, followNumber.value + (isCollect ? 1 : -1))
    if (isCollect) ryxStatEvent({ behaviorType: 'fol', storeId: vid, ...unionOf(detail.data) })
  }

  return { detail, follows, followNumber, setFollow }
}
