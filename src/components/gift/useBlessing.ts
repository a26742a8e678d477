import { computed, reactive, ref } from 'vue'
import { settingGetBlessingCoverList, settingGetSettings } from '@/api/system/front/setting'
import { memberStorage, storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { rowsOf, sayNothing } from '@/utils/request'

export interface Blessing {
  coverPath?: string
  blessingNotes?: string
}

/** The order confirmation reads the giver's choice here. */
export const GIFT_LOG = memberStorage('giftLog')

/** What `BlessingFields` shows: the platform's covers and words, unless those of an `earlier` gift are taken over. */
export function useBlessing({ immediate = true, earlier = {} as Blessing } = {}) {
  /** -1: none, the goods' picture serves. */
  const cover = ref(-1)
  const notes = ref(earlier.blessingNotes ?? '')

  const covers = useLoad(() => rowsOf(settingGetBlessingCoverList({ pageSize: 1000 })), {
    immediate,
    report: sayNothing,
    fill: (list) => (cover.value = list.findIndex(({ coverPath }) => coverPath === earlier.coverPath)),
  })
  const words = useLoad(async () => (await rowsOf(settingGetSettings({ names: 'blessing_words' })))[0] ?? '', {
    immediate: immediate && !notes.value,
    report: sayNothing,
    // What the buyer has typed meanwhile stays.
    fill: (text) => (notes.value ||= text),
  })

  return reactive({
    cover,
    notes,
    covers: computed(() => covers.data ?? []),
    words: computed(() => words.data),
    /** Asks for what is not there yet. */
    load: () => [covers, words].forEach((part) => part.data === undefined && void part.reload()),
    keep: () =>
      storage.set(GIFT_LOG, { coverPath: covers.data?.[cover.value]?.coverPath ?? '', blessingNotes: notes.value }),
  })
}
