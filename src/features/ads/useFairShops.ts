/*
 * Supplies the first page of a fair for one mini app, whose id comes from the page's query or else
 * from storage. The shop tags and the rule load on their own, and their failures stay silent. A
 * search goes through `keyword`, which both the list's query and its bottom check read.
 */
import { computed, ref } from 'vue'
import { adRuleFair } from '@/api/promotion/front/adRule'
import { marketFairStoreListByMiniApp } from '@/api/promotion/front/marketFairStore'
import { storeList } from '@/api/seller/front/store'
import { OPENING_MOMENT } from '@/components/deco/marketDay'
import { readStoreRows } from '@/components/shop/storeRows'
import { appSettings } from '@/config/settings'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { usePagedList } from '@/utils/pagedList'
import { dataOf, reportAs, sayNothing } from '@/utils/request'
import { hasRefusedMark } from '@/utils/searchWords'
import { offersRule, storeTags } from './rules'

/** Provides the first page of a fair (墟): its shops as tags, the shop search, its rule and the countdown. */
export function useFairShops() {
  const page = usePage()
  const miniAppId = page.query.openWxId || storage.get<string>('OPEN_WX_ID') || ''
  // Worked out once, at setup. The ref does not change by itself when the opening moment passes,
  // so whoever shows the countdown has to clear it.
  const showXuDaoTime = ref(!!miniAppId && miniAppId === appSettings.fairMiniAppId && Date.now() < OPENING_MOMENT)

  const tags = useLoad(async () => storeTags(await dataOf(marketFairStoreListByMiniApp({ miniAppId }), [])), {
    report: sayNothing,
  })

  const wantsRule = ref(false)
  // A wish to show the rule is kept while the countdown is up, and the popup appears once
  // `showXuDaoTime` turns false.
  const showRule = computed({ get: () => wantsRule.value && !showXuDaoTime.value, set: (is) => (wantsRule.value = is) })
  const rule = useLoad(() => dataOf(adRuleFair(miniAppId ? { miniAppId } : {})), {
    report: sayNothing,
    onLoad(loaded) {
      const key = `STORE_SEARCH_AD_RULE_AUTO_${miniAppId || 'default'}`
      if (!offersRule(loaded) || loaded.autoPopup === false || storage.get<number>(key)) return
      // Marks the automatic popup as used for this mini app, even if the countdown still hides it.
      storage.set(key, 1)
      wantsRule.value = true
    },
  })

  const keyword = ref('')
  const shops = usePagedList((asked) => storeList({ ...asked }), {
    immediate: false,
    // Without a keyword there is no search to continue.
    onBottom: () => !!keyword.value,
    query: () => ({ keyword: keyword.value }),
    read: readStoreRows,
    report: reportAs({ refused: '获取数据失败', lost: '网络请求失败' }),
  })

  function search(typed: string) {
    const words = typed.trim()
    if (hasRefusedMark(words)) return toast('不能输入特殊字符')
    if (!words) return clearInputVal()
    // Set the keyword before the reload, because `query` reads it.
    keyword.value = words
    void shops.reload()
  }

  function clearInputVal() {
    keyword.value = ''
    shops.reset()
  }

  return { miniAppId, showXuDaoTime, tags, rule, showRule, keyword, shops, search, clearInputVal }
}
