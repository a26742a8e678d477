import { paged, type Routes } from '../../../core'

const couriers = ['邮政快递', '乡镇专线', '冷链速运', '村邮站自取']

export const untyped = {
  'GET v3/system/front/express/list': (call) =>
    paged(
      call,
      couriers.map((expressName, at) => ({ expressId: at + 1, expressName })),
    ),
} satisfies Routes
