import { timeText } from '../../../core'
import { addByTime } from '../../../log'
import type { World } from '../../../world'
import type { Link } from '../../notice/records'

/** Adds a message to a shop's list. All messages to sellers go through here. */
export function tellSeller(world: World, storeId: number, msgContent: string, link: Link, at = Date.now()) {
  addByTime(world.sellerMessages, 'msgSendTime', {
    receiveId: world.newId(),
    storeId,
    msgContent,
    msgSendTime: timeText(at),
    msgState: 0,
    msgLinkInfo: JSON.stringify(link),
  })
}
