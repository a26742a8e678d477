/*
 * Shows a member's red packets for one shop in two tabs and checks with the backend before one is
 * used. `kind` is the shared state: the loader and `use` both read it, and `choose` changes it.
 * Each load also refreshes the counts from which the tab labels are computed.
 */
import { computed, ref } from 'vue'
import {
  adRedPacketCheckUsageTime,
  adRedPacketList,
  type CashPacket,
  type GoodsPacket,
  type Packet,
} from '@/api/promotion/front/adRedPacket'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { momentIn } from '@/utils/clock'
import { useLoad } from '@/utils/load'
import { dataOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { CASH, GOODS, placeToUse } from './rules'

/**
 * Turns the remaining seconds into a fixed moment at loading, so a countdown doesn't depend on
 * when the row is drawn.
 */
const timed = <Row extends Packet>(rows?: Row[] | null) =>
  (rows ?? []).map((row) => ({ ...row, until: momentIn(row.remainSeconds) }))

/**
 * A count of 0 or a missing one leaves the label bare, while 3 gives `现金红包(3)`.
 */
const counted = (label: string, count?: number | null) => (Number(count) ? `${label}(${count})` : label)

/** Loads the member's red packets for one shop: cash packets (现金红包) or goods packets (商品红包). */
export function useShopPackets(storeId: string) {
  const page = usePage()
  const kind = ref(CASH)
  /** Numbers of cash packets and goods packets, for the tabs. They stay while the other tab loads. */
  const counts = ref<(number | null | undefined)[]>([])

  const packets = useLoad(
    async () => {
      // `kind` is read when the load runs, so a reload asks for the tab chosen by then.
      const asked = { redPacketType: kind.value, current: 1, pageSize: 1000, storeId }
      const shop = await dataOf(adRedPacketList(asked), null)
      // If there is no shop data, the spread adds nothing and both lists are empty.
      return { ...shop, cashDetails: timed(shop?.cashDetails), productList: timed(shop?.productList) }
    },
    { onShow: true, onLoad: ({ cashCount, productCount }) => (counts.value = [cashCount, productCount]) },
  )

  const tabs = computed(() => [
    { value: CASH, label: counted('现金红包', counts.value[0]) },
    { value: GOODS, label: counted('商品红包', counts.value[1]) },
  ])

  function choose(value: number) {
    // Must come before the reload, which would otherwise ask for the old tab again.
    kind.value = value
    void packets.reload({ keep: false })
    page.scrollTo(0)
  }

  const use = useSubmit(async (packet: CashPacket | GoodsPacket) => {
    // Worked out before the wait, so that changing the tab during the check can't change where
    // this packet leads.
    const place = placeToUse(packet, storeId, kind.value)
    const { canUse } = await page.wait(dataOf(adRedPacketCheckUsageTime({ activityId: packet.activityId })), {
      after: 300,
    })
    // If the member has moved to another page meanwhile, the answer must neither navigate nor show
    // a message there.
    if (!page.isTop) return
    if (canUse) router.navigate(place)
    else toast(`当前不在有效时间段内，请在${packet.usageStartTime}-${packet.usageEndTime}使用`)
  })

  return { kind, tabs, packets, choose, use }
}
