import { timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'
import type { Link, Notice } from './records'
import { isMuted, TEMPLATES } from './templates'

type News = Pick<Notice, 'tplTypeCode' | 'tplName' | 'msgContent'> & { link: Link }

/** Adds a notice to a member's message centre, unless the member has switched off its template. */
export function notify(world: World, memberId: number, { link, ...news }: News, at = Date.now()) {
  if (isMuted(world, memberId, TEMPLATES.find(({ tplName }) => tplName === news.tplName)?.tplCode)) return
  addByTime(world.notices, 'msgSendTime', {
    receiveId: world.newId(),
    memberId,
    ...news,
    msgSendTime: timeText(at),
    msgState: 0,
    msgLinkInfo: JSON.stringify(link),
  })
}
