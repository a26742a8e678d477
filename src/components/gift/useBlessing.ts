import { computed, reactive, ref } from 'vue'
import { settingGetBlessingCoverList, settingGetSettings } from '@/api/system/front/setting'
import { memberStorage, storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { rowsOf, sayNothing } from '@/utils/request'

export interface Blessing {
  coverPath?: string
  blessingNotes?: string
}

/** Storage key with the chosen cover and greeting. The order confirmation reads it. */
export const GIFT_LOG = memberStorage('giftLog')

/** State of `BlessingFields`: covers and greetings of the platform, with those of an `earlier` gift preselected. */
export function useBlessing({ immediate = true, earlier = {} as Blessing } = {}) {
  /** -1: no cover, so the goods' own picture is used. */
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
    // Keep what the buyer has typed in the meantime.
    fill: (text) => (notes.value ||= text),
  })

  return reactive({
    cover,
    notes,
    covers: computed(() => covers.data ?? []),
    words: computed(() => words.data),
    /** Loads what is still missing. */
    load: () => [covers, words].forEach((part) => part.data === undefined && void part.reload()),
    keep: () =>
      storage.set(GIFT_LOG, { coverPath: covers.data?.[cover.value]?.coverPath ?? '', blessingNotes: notes.value }),
  })
}
