import { computed, ref, shallowRef } from 'vue'
import { goodsSearchWordsList } from '@/api/goods/front/searchWords'
import { settingGetSettings } from '@/api/system/front/setting'
import { router, safeDecode, type Page, type Address } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { hasRefusedMark, useWordHistory } from '@/utils/searchWords'

type Suggestion = NonNullable<Awaited<ReturnType<typeof goodsSearchWordsList>>['data']>[number]

/** Searches for goods or, if the page was opened from the order list, for orders. */
export function useSearch(page: Page) {
  const { query } = page
  const fromOrder = query.type === 'order'
  const { decoId = '' } = query
  const searchType = decoId ? 2 : 1
  const historyKey = fromOrder ? 'order_keyword' : 'his_keyword'

  const input_val = ref(fromOrder ? (query.key ?? '') : safeDecode(safeDecode(query.search)))
  const { words: history_val, record: setHistoryData, clear: clearHistory } = useWordHistory(historyKey)
  const SAList = shallowRef<Suggestion[]>([])

  const hotWords = useLoad(() => dataOf(settingGetSettings({ names: 'hot_search_words' })), {
    immediate: !fromOrder,
    report: sayNothing,
  })
  const hotSearchData = computed(() => (hotWords.data?.[0] ?? '').split(',').filter(Boolean))

  const suggestions = useLoad(() => rowsOf(goodsSearchWordsList({ keyWord: input_val.value, searchType, decoId })), {
    immediate: false,
    renews: false,
    report: sayNothing,
    onLoad: (words) => (SAList.value = words),
  })

  function searchAssociation() {
    if (fromOrder) return
    if (input_val.value) return void suggestions.reload()
    suggestions.cancel()
    SAList.value = []
  }

  // Keeps a space at the end of the field while the user is typing.
  const entered = ref('')
  const typed = computed(() => (entered.value.trim() === input_val.value ? entered.value : input_val.value))

  function inputChange(text: string) {
    entered.value = text
    input_val.value = text.trim()
    searchAssociation()
  }

  function goodsAddress(text: string): Address {
    const { indexMark, currentLevel, storeIds, isJinGang, zhuangTiIds, zhuangTiType, navigationId, areaCode } = query
    const keys = {
      keyword: encodeURIComponent(encodeURIComponent(text)),
      source: 'search',
      ...(decoId && { decoId, searchType, indexMark, currentLevel, storeIds }),
      ...(Number(isJinGang) && { isJinGang, zhuangTiIds, zhuangTiType, navigationId }),
      areaCode,
    }
    return {
      path: '/standard/product/list',
      query: Object.fromEntries(Object.entries(keys).filter(([, value]) => value)),
    }
  }

  /** Whether the app itself suggested the word. Such a word may contain special characters: "2.5kg大米". */
  const isOffered = (text: string) =>
    [...history_val.value, ...hotSearchData.value, ...SAList.value.map(({ wordsContent }) => wordsContent)].some(
      (word) => word.trim() === text,
    )

  /** Searches for the tapped word, or else for the typed text. */
  function btnSearch(word = '') {
    if (word) input_val.value = word
    const text = input_val.value.trim()
    if (hasRefusedMark(text) && !isOffered(text)) return toast('不能输入特殊字符')
    if (!text) return
    setHistoryData(text)
    if (!fromOrder) return void router.navigate(goodsAddress(text))
    Object.assign(router.below?.exposed ?? {}, { keyword: text, refresh: true })
    router.back()
  }

  // The results page may have changed the text in the field.
  page.on('show', searchAssociation)

  return { fromOrder, typed, input_val, history_val, hotSearchData, SAList, inputChange, btnSearch, clearHistory }
}
