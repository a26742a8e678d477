import { get } from '@/api/call'

/** What a poster's code stands for. */
export const goodsShareGetPostersParam = get('v3/goods/front/goods/share/getPostersParam')<
  { paramId: string },
  Record<string, number | string | null> | null
>
