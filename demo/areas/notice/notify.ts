import { timeText } from '../../core'
import { addByTime } from '../../log'
import type { World } from '../../world'
import type { Link, Notice } from './records'

type News = Pick<Notice, 'tplTypeCode' | 'tplName' | 'msgContent'> & { link: Link }

/** The one way to put a notice into a member's message centre. */
export function notify(world: World, memberId: number, { link, ...news }: News, at = Date.now()) {
  addByTime(world.notices, 'msgSendTime', {
    receiveId: world.newId(),
    memberId,
    ...news,
    msgSendTime: timeText(at),
    msgState: 0,
    msgLinkInfo: JSON.stringify(link),
  })
}
