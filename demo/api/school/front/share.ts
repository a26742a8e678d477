import type * as calls from '@/api/school/front/share'
import { entries } from '../../../areas/topic/votes'
import { storePoster } from '../../../codes'
import { refuse, sameId, type Answers } from '../../../core'

export default {
  'GET v3/school/front/share/wechat': ({ data }) => {
    const entry =
      entries.find((one) => sameId(one.applicationId, data.voteApplicationId)) ?? refuse(255, '参选作品不存在')
    return { title: `请为${entry.subjectName}投一票`, subtitle: '最美村晚节目评选', image: entry.coverImg }
  },
  'GET v3/school/front/share/poster': (call) => {
    const { data } = call
    const entry =
      entries.find((one) => sameId(one.applicationId, data.voteApplicationId)) ?? refuse(255, '参选作品不存在')
    return storePoster(call, {
      picture: entry.coverImg,
      title: entry.subjectName,
      highlight: '请投我一票',
      link: data.shareUrl,
    })
  },
} satisfies Answers<typeof calls>
