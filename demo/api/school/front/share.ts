/*
 * Supplies the title, picture and text for sharing a vote, either as a WeChat card or as a poster.
 * Both answers start from subjectOf, which describes one entry if an application id is given and
 * the whole campaign otherwise.
 */
import type * as calls from '@/api/school/front/share'
import { campaignOf, firstPicture, shownEntry } from '../../../areas/vote/votes'
import { storePoster } from '../../../codes'
import type { Answers, Call } from '../../../core'

function subjectOf(call: Call) {
  const { world, data } = call
  const entry = data.voteApplicationId ? shownEntry(call, data.voteApplicationId) : undefined
  const { activityName, shareImg } = campaignOf(world, entry?.activityId ?? data.voteActivityId)
  // The name stays undefined without an entry, and both answers choose their wording by that. The
  // picture is the entry's cover, then its first picture, then the campaign's share image.
  return {
    name: entry?.subjectName,
    activityName,
    image: (entry && (entry.coverImg || firstPicture(world, entry))) || shareImg,
  }
}

export default {
  'GET v3/school/front/share/wechat': (call) => {
    const { name, activityName, image } = subjectOf(call)
    return name
      ? { title: `请为${name}投一票`, subtitle: activityName, image }
      : { title: activityName, subtitle: '快来为乡亲投一票', image }
  },
  'GET v3/school/front/share/poster': (call) => {
    const { name, activityName, image } = subjectOf(call)
    const highlight = name ? '请投我一票' : '快来投票'
    return storePoster(call, { picture: image, title: name ?? activityName, highlight, link: call.data.shareUrl })
  },
} satisfies Answers<typeof calls>
