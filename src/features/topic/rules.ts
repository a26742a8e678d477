import type { DecoPage } from '@/api/system/front/deco'
import { safeDecode, type Query } from '@/platform/page'
import { globalData } from '@/utils/globalData'
import type { Id } from '@/utils/types'

/** The topic (专题) that a page shows, and the topic chain (see `topicChain.ts`) through which the user came. */
export interface TopicEntry {
  topic_id: Id
  isJinGang: 0 | 1
  parentJinGang: 0 | 1
  zhuangTiIds: string
  navigationId: string
}

const LONGEST_CHAIN = 4

const flag = (on: unknown) => (on ? 1 : 0)
const given = (text?: string) => flag(text && text !== '0')

/** Reads the `scene` of a mini program's QR code. There, even the flag "0" counts as set. */
function readScene(scene: string): TopicEntry {
  const [topic_id, isJinGang, zhuangTiIds = '', navigationId = '', parentJinGang] = safeDecode(safeDecode(scene)).split(
    ',',
  )
  return { topic_id, isJinGang: flag(isJinGang), zhuangTiIds, navigationId, parentJinGang: flag(parentJinGang) }
}

export function readEntry({
  scene,
  id = '',
  isJinGang,
  parentJinGang,
  zhuangTiIds,
  navigationId = '',
}: Query): TopicEntry {
  if (scene) return readScene(scene)
  return {
    topic_id: id,
    isJinGang: given(isJinGang),
    parentJinGang: given(parentJinGang),
    zhuangTiIds: safeDecode(zhuangTiIds),
    navigationId,
  }
}

/** Whether the page was opened by a short link. Its key may be damaged: "amp;isShort". */
export const isShortLink = (query: Query) => Object.keys(query).some((key) => key.includes('isShort'))

/** Returns title, picture and addresses for sharing a topic. `app` is the host app that shows the topic. */
export function shareOf(
  { topic_id, isJinGang, parentJinGang, zhuangTiIds, navigationId }: TopicEntry,
  topic: Partial<DecoPage> | undefined,
  app = '',
) {
  const { name, posterImg } = topic ?? {}
  const ids = zhuangTiIds.split(',').slice(0, LONGEST_CHAIN).join(',')
  const chain = isJinGang
    ? `&isJinGang=1&zhuangTiIds=${ids}&navigationId=${navigationId}&parentJinGang=${parentJinGang}`
    : ''
  const picture = posterImg || `${globalData.imgUrl}logo/120.png`
  return {
    title: name || '专题分享',
    path: `/pages/index/topic?id=${topic_id}${chain}`,
    link: `pages/index/topic?id=${topic_id}${app && `&app=${app}`}${chain}`,
    imageUrl: picture,
    imgUrl: picture,
    /** Undefined until the topic has loaded, so that no poster is drawn before. */
    decoId: topic && topic_id,
  }
}
