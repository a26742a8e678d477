/*
 * Stores the address for a gift once name, mobile and address are all filled in, without linking
 * it to a member.
 */
import type * as calls from '@/api/member/front/memberGiftAddress'
import { refuse, type Answers } from '../../../core'

export default {
  'POST v3/member/front/memberGiftAddress/add': ({ world, data: { receiverName, mobile, address } }) => {
    if (!receiverName || !mobile || !address) refuse(255, '请填写完整的收货信息')
    world.giftAddresses.push({ receiverName, mobile, address })
  },
} satisfies Answers<typeof calls>
