import type * as calls from '@/api/promotion/front/sign'
import type { Answers } from '../../../core'

export default {
  'GET v3/promotion/front/sign/activity/detail': ({ world, member }) => {
    member()
    return {
      isSign: 1,
      isRemind: Number(world.settings.sign_remind),
      notice: { imgPath: '/img/poster/basket-mint.svg?text=今天签到了吗&small=签到领积分，积分换好礼' },
    }
  },
} satisfies Answers<typeof calls>
