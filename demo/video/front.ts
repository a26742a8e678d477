import { ids, type Routes } from '../core'

export default {
  // Clicks are counted for the works' owners, who have no page to see them here.
  'POST video/updateGoodsClickNum': () => null,
  'GET video/setting/getSettingList': ({ world, data }) =>
    ids(data.str).map((name) => ({ name, value: world.settings[name] ?? '' })),
  // Who has a shop may go live.
  'GET video/author/personPage': ({ member }) => ({ roleType: member().storeId ? 2 : 1 }),
} satisfies Routes
