import type * as calls from '@/api/school/front/share'
import { entries } from '../../../areas/topic/votes'
import { refuse, sameId, type Answers } from '../../../core'

export default {
  'GET v3/school/front/share/wechat': ({ data }) => {
    const entry =
      entries.find((one) => sameId(one.applicationId, data.voteApplicationId)) ?? refuse(255, '参选作品不存在')
    return { title: `请为${entry.subjectName}投一票`, subtitle: '最美村晚节目评选', image: entry.coverImg }
  },
  'GET v3/school/front/share/poster': ({ data }) => {
    const entry =
      entries.find((one) => sameId(one.applicationId, data.voteApplicationId)) ?? refuse(255, '参选作品不存在')
    return {
      fileUrl: `/img/poster/megaphone-rose.svg?text=${encodeURIComponent(entry.subjectName)}&small=${encodeURIComponent('请投我一票')}`,
    }
  },
} satisfies Answers<typeof calls>
