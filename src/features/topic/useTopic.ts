import { computed, shallowReactive, shallowRef } from 'vue'
import { activityRecordSave } from '@/api/statistics/front/activity'
import { decoSpecial, type DecoPage } from '@/api/system/front/deco'
import type { DecoItem } from '@/components/deco/types'
import { useLiveBlocks } from '@/features/decoration/blocks'
import { itemsOf, openScreenOf, prepareItems } from '@/features/decoration/record'
import type { Page, Query } from '@/platform/page'
import { storage } from '@/platform/storage'
import { session } from '@/store/session'
import { rememberHost } from '@/utils/app-event'
import { globalData } from '@/utils/globalData'
import { useLoad } from '@/utils/load'
import { dataOf, sayNothing } from '@/utils/request'
import { isShortLink, readEntry, shareOf } from './rules'

/** Records a visit through a topic's short link. A later login or order then names that topic. */
export function countShortLink(query: Query) {
  if (!isShortLink(query)) return storage.remove('saveShort')
  if (!query.id) return
  storage.set('saveShort', { zhuangti_id: query.id })
  activityRecordSave({ recordType: 1, relatedId: query.id, memberId: session.member?.memberId ?? 0 })
    .then((answer) => console.log('记录：', answer))
    .catch(sayNothing)
}

/** Returns the market fair's mini program: from the link, or else the one through which the user came before. */
export const fairAppId = (ofLink: string) =>
  [ofLink, storage.get<string>('OPEN_WX_ID'), globalData.openWxId].find((id) => id && id !== 'undefined')

/** Loads a topic (专题), which is a decorated page of its own. */
export function useTopic(page: Page) {
  const entry = shallowRef(readEntry({}))
  /** Undefined until the topic has loaded. */
  const deco_data = shallowRef<DecoItem[]>()
  const record = shallowRef<Partial<DecoPage>>({})
  const state = shallowReactive({ topicNotExit: false, pageData: {} as { app?: string } })
  const blocks = useLiveBlocks(deco_data, 'topic')

  function show(answer: DecoPage) {
    record.value = answer
    const items = itemsOf(answer)
    deco_data.value = prepareItems(items, answer).map(blocks.awaiting)
    blocks.fillBlocks()
    for (const { type, data } of items) {
      if (type === 'more_tab' && data?.[0]?.data_type === 'svideo') storage.set('saveZhuangXiuVideo', data[0].info)
    }
    page.setTitle(answer.name ?? '')
  }

  async function ask() {
    const { topic_id } = entry.value
    return topic_id ? dataOf(decoSpecial({ decoId: topic_id, type: 'topic' }), null) : null
  }

  const load = useLoad(ask, {
    immediate: false,
    onLoad(answer) {
      if (answer) return show(answer)
      state.topicNotExit = true
      deco_data.value = []
    },
  })

  return {
    deco_data,
    state,
    load,
    shareInfo: computed(() => shareOf(entry.value, load.data ?? undefined, state.pageData.app)),
    cartButton: computed(() => !!Number(record.value.cartButton)),
    /** The topic's vote campaign. If it has several, only the first one is loaded. */
    voteData: computed(() => deco_data.value?.find(({ type }) => type === 'toupiao')?.voteObj),
    about: computed(() => ({
      ...openScreenOf(record.value),
      topic_name: record.value.name ?? '',
      decoId: entry.value.topic_id,
      isJinGang: entry.value.isJinGang,
      parentJinGang: entry.value.parentJinGang,
    })),

    init(query: Query) {
      state.pageData = rememberHost(query)
      entry.value = readEntry(query)
      return load.reload()
    },
  }
}
