import { get } from '@/api/call'

/** Today's sign-in: `isSign` 2 done; `isRemind` 1 asks for it with the picture of `notice`. */
export const signActivityDetail = get('v3/promotion/front/sign/activity/detail')<
  void,
  { isSign: number; isRemind: number; notice?: { imgPath?: string } | null }
>
