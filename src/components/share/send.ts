import type { ShareTarget } from '@/platform/page'
import type { HostRecord } from '@/store/stored'
import appEvent from '@/utils/app-event'
import { weiXinAppShare, type ShareData } from '@/utils/base'
import type { Poster } from './poster'

export interface ShareLink extends ShareData {
  /** Only sent to the host app. */
  fileUrl?: string
}

/** Names that the phone's share service expects. It spells the second one "Sence". */
export const SCENES = { chat: 'WXSceneSession', timeline: 'WXSenceTimeline' }
const HOST_TYPES = { link: { chat: 0, timeline: 3 }, poster: { chat: 1, timeline: 4, album: 2 } }

/** Shares a link to WeChat or, if a host app's record is given, through that app. */
export function sendLink(link: ShareLink, to: ShareTarget, host?: HostRecord) {
  if (!host) return weiXinAppShare(0, SCENES[to], link)
  const { title: shareTitle, summary: shareText, imageUrl, href: webUrl, fileUrl } = link
  appEvent.voteToShare(host, { shareTitle, shareText, imageUrl, webUrl, fileUrl, type: HOST_TYPES.link[to] })
}

export function sendPoster(poster: Poster, to: ShareTarget, host?: HostRecord) {
  if (host) handPoster(poster, to, host)
  else weiXinAppShare(2, SCENES[to], { imageUrl: poster.imageUrl ?? poster.picture })
}

export const handPoster = (poster: Poster, to: ShareTarget | 'album', host: HostRecord) =>
  appEvent.voteToShare(host, { fileUrl: poster.fileUrl ?? poster.picture, type: HOST_TYPES.poster[to] })
