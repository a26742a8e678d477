import type * as calls from '@/api/system/seller/setting'
import { ids, type Answers } from '../../../core'

export default {
  'GET v3/system/seller/mobile/setting/getSettingList': ({ world, data }) =>
    ids(data.str).map((name) => ({ value: world.settings[name] ?? '' })),
} satisfies Answers<typeof calls>
