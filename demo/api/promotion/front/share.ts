import type * as calls from '@/api/promotion/front/share'
import { posterAddress } from '../../../codes'
import { refuse, type Answers } from '../../../core'

export default {
  'GET v3/promotion/front/promotion/share/getSharePosterOSSurl': ({ data }) => ({
    fileUrl: posterAddress(data.responseId) ?? refuse(255, '海报不存在，请重新生成'),
  }),
} satisfies Answers<typeof calls>
