/*
 * Looks up the settings named in the request, answering an empty string for unset names.
 */
import type * as calls from '@/api/video/front/setting'
import { ids, type Answers } from '../../../core'

export default {
  'GET v3/video/front/video/setting/getSettingList': ({ world, data }) =>
    ids(data.str).map((name) => ({ name, value: world.settings[name] ?? '' })),
} satisfies Answers<typeof calls>
