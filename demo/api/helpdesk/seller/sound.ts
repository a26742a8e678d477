/*
 * Stores one chat sound switch per shop, as 1 or 0; a shop that has not saved one reads as 1.
 */
import type * as calls from '@/api/helpdesk/seller/sound'
import { say, type Answers } from '../../../core'

export default {
  'POST v3/helpdesk/seller/mobile/sound/setting/isOpen': ({ world, seller }) => ({
    isOpen: world.chatSounds[seller().storeId] ?? 1,
  }),
  'POST v3/helpdesk/seller/mobile/sound/setting/update': ({ world, data, seller }) => {
    world.chatSounds[seller().storeId] = Number(data.isOpen) ? 1 : 0
    return say('保存成功')
  },
} satisfies Answers<typeof calls>
