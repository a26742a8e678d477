/*
 * Describes four promotion lists as data and turns one of them into the state of a page. An entry
 * of `zones` supplies the requests, the source of its labels and the text on its cards, while
 * `useZoneList` does the paging, the choice of a label and the way to the goods. The chosen label
 * id is shared: the list reads it through a function, so it has to change before a reload.
 */
import { computed, ref, shallowRef } from 'vue'
import { ladderGroupList } from '@/api/promotion/front/ladder'
import { preSellList } from '@/api/promotion/front/preSell'
import { spellList, spellListStoreGoods } from '@/api/promotion/front/spell'
import type { ZoneGoods, ZoneListing, ZoneQuestion } from '@/api/promotion/front/zoneRecords'
import { chainOfQuery } from '@/components/deco/topicChain'
import { openDetail } from '@/components/goods/openDetail'
import { usePage, type Query } from '@/platform/page'
import { useLoad } from '@/utils/load'
import { twoDecimals } from '@/utils/money'
import { hasMorePages, usePagedList } from '@/utils/pagedList'
import { dataOf, Refusal, reportFailure, sayNothing, type Answer } from '@/utils/request'
import type { Amount, Id } from '@/utils/types'

type Coming = Promise<Answer<ZoneListing | null>>

interface Zone {
  /** Header of the platform's zone. The list of a single shop has none. */
  head?: { title: string; note: string; icon: string }
  ask(asked: ZoneQuestion, query: Query): Coming
  /** Loads the labels. If absent, the labels come with the goods. */
  askLabels?(): Coming
  labelFields?: [id: string, name: string]
  /**
   * Sent until a label is tapped. The values 0, '' and '0' used below are sent as they stand, but
   * all three mark the home label.
   */
  firstLabel: Id
  /** Whether a tap on the selected label reloads the goods. */
  reloads?: boolean
  emptyNote?: string
  card(row: ZoneGoods): { price?: Amount; before: string; fact: string; button: string; saving?: string }
}

function pinCard({ spellPrice, productPrice, requiredNum, spellDiscount, leaderDiscount }: ZoneGoods) {
  // A missing discount gives NaN and "0.00" gives 0. Both are falsy, so the leader part is left
  // out.
  const leader = Number(leaderDiscount) ? `,团长优惠${leaderDiscount}元` : ''
  return {
    price: spellPrice,
    before: `¥${twoDecimals(productPrice)}`,
    fact: `${requiredNum}人团`,
    button: '去拼团',
    saving: `拼团购买立省${spellDiscount}${leader} ;单独购买价${productPrice}`,
  }
}

export const zones: Record<'presale' | 'pin' | 'shopPin' | 'ladder', Zone> = {
  presale: {
    head: { title: '预售专场', note: '提前预定，应季好货先到家', icon: 'underway' },
    ask: ({ current, pageSize, labelId }) => preSellList({ current, pageSize, labelId }),
    labelFields: ['presellLabelId', 'presellLabelName'],
    firstLabel: 0,
    reloads: true,
    card: ({ presellPrice, productPrice, saleNum }) => ({
      price: presellPrice,
      before: `¥${twoDecimals(productPrice)}`,
      fact: `已预定${saleNum ?? 0}人`,
      button: '立即预定',
    }),
  },
  pin: {
    head: { title: '邻里拼团', note: '叫上乡亲，一起买更划算', icon: 'friends' },
    // Until a tab is tapped, the label id is empty, and the product of the link comes first.
    ask: ({ current, labelId }, { productId = '' }) =>
      spellList({ current, labelId, ...(labelId === '' && { productId }) }),
    // Called without arguments, for the labels only: `useZoneList` ignores the goods in this
    // answer.
    askLabels: () => spellList(),
    labelFields: ['spellLabelId', 'spellLabelName'],
    firstLabel: '',
    emptyNote: '选择其他分类试试吧!',
    card: pinCard,
  },
  shopPin: {
    // Unlike `pin`, this sends the product of the link whatever the label is. Without
    // `labelFields`, the page gets no labels to choose from.
    ask: ({ current, labelId }, { storeId, productId = '' }) =>
      spellListStoreGoods({ current, labelId, storeId, productId }),
    firstLabel: '',
    card: pinCard,
  },
  ladder: {
    head: { title: '阶梯团', note: '参团的人越多，价格越低', icon: 'bar-chart-o' },
    ask: ({ current, labelId }) => ladderGroupList({ current, labelId }),
    askLabels: () => ladderGroupList(),
    labelFields: ['labelId', 'labelName'],
    firstLabel: '0',
    // The prices are compared as numbers. As text, "100" would count as less than "90" and the old
    // price would vanish.
    card: ({ spellPrice, productPrice, saleNum }) => ({
      price: spellPrice,
      // Empty while too few members have joined to lower the price.
      before: Number(productPrice) > Number(spellPrice) ? `¥${twoDecimals(productPrice)}` : '',
      fact: `已团${saleNum ?? 0}件`,
      button: '马上拼 >',
    }),
  },
}

const CLOSED = 258
/**
 * Value of the label added in front. In `pin`, tapping it changes '' to '0', so the list reloads
 * without the product of the link.
 */
const HOME = '0'

export function useZoneList(zone: Zone) {
  const page = usePage()
  const isClosed = ref(false)
  const labelId = ref(zone.firstLabel)
  const labelList = shallowRef<ZoneListing['labelList']>()

  const list = usePagedList((asked) => zone.ask(asked, page.query), {
    query: () => ({ labelId: labelId.value }),
    read(data: ZoneListing) {
      if (!zone.askLabels) labelList.value = data.labelList
      return { rows: data.goodsList ?? [], hasMore: hasMorePages(data.pagination) }
    },
    // A closed zone becomes a state of the page instead of a message.
    report(failure) {
      if (failure instanceof Refusal && Number(failure.code) === CLOSED) isClosed.value = true
      else reportFailure(failure)
    },
  })
  if (zone.askLabels)
    useLoad(() => dataOf(zone.askLabels!()), {
      // If this request fails, no message appears and the home label stands alone.
      onLoad: (data) => (labelList.value = data.labelList),
      report: sayNothing,
    })

  const labels = computed(() => {
    if (!zone.labelFields) return []
    const [id, name] = zone.labelFields
    const own = (labelList.value ?? []).map((row) => ({ value: String(row[id]), label: String(row[name]) }))
    return [{ value: HOME, label: '首页' }, ...own]
  })

  function choose(id: string) {
    // In `ladder`, the first tap on the home label does nothing, because '0' is already set.
    // `presale` reloads even then.
    if (id === labelId.value && !zone.reloads) return
    labelId.value = id
    page.scrollTo(0)
    void list.reload()
  }

  function open({ productId, promotionId, groupId, promotionType, goodsImage, goodsName }: ZoneGoods) {
    const chain = zone.head && chainOfQuery(page.query)
    // Ladder goods are opened by their group id. The check compares objects, so callers must pass
    // the entry of `zones` itself, not a copy.
    const query = { productId, promotionId: zone === zones.ladder ? groupId : promotionId, promotionType, ...chain }
    openDetail(query, { picture: goodsImage, name: goodsName })
  }

  return { list, isClosed, labels, marked: computed(() => String(labelId.value || HOME)), choose, open }
}
