/*
 * Answers the calls of a voting contest from entries that are built once, when the module loads,
 * and are the same for all worlds. Both lists go through one ranking function, which filters and
 * pages them. The share calls look an entry up by its id to name it and picture it.
 */
import { paged, sameId, type Call, type Routes } from '../core'

const shows = [
  '祠堂唢呐队《抬花轿》',
  '幼儿园合唱《小篱笆》',
  '老梁家快板《果园账》',
  '广场舞《采茶忙》',
  '李师傅二胡独奏',
  '妇女主任小品《谁来做饭》',
  '返乡青年乐队《晒谷场》',
  '村小诗朗诵《春耕》',
  '舞龙队《正月里》',
  '外婆的童谣',
  '支书的相声《修路》',
  '绣娘走秀《蓝印花》',
]
const pictures = [
  'megaphone-rose',
  'teacup-mint',
  'red-apple-cream',
  'leaf-mint',
  'wood-sand',
  'cooking-peach',
  'sheaf-of-rice-cream',
]
const awards = [
  { rewardId: 1, rewardName: '最佳人气' },
  { rewardId: 2, rewardName: '最佳创意' },
]

/**
 * Votes fall by 213 per entry, from 2860 to 517 for the twelfth, so the entries are already in
 * ranking order. The eighth entry starts the seven pictures again, and the awards alternate
 * between 1 and 2.
 */
const entries = shows.map((subjectName, at) => ({
  applicationId: 301 + at,
  activityId: 30,
  sn: at + 1,
  subjectName,
  coverImg: `/img/cover/${pictures[at % pictures.length]}.svg`,
  applicationNo: `${String(at + 1).padStart(3, '0')}号`,
  voteNum: 2860 - at * 213,
  rewardId: (at % 2) + 1,
}))

function ranking(call: Call, rewardId?: unknown) {
  const { keyword = '' } = call.data
  const found = entries.filter(
    (one) => one.subjectName.includes(keyword) && (!rewardId || sameId(one.rewardId, rewardId)),
  )
  // Within an award the places are counted anew: entries 2, 4 and 6 of award 2 become 1, 2 and 3.
  // The spread makes copies, because the entries are shared by all calls.
  return paged(call, rewardId ? found.map((one, at) => ({ ...one, sn: at + 1 })) : found)
}

export default {
  'POST voteDeco/index': () => ({
    subjectNum: entries.length,
    voteNum: entries.reduce((sum, one) => sum + one.voteNum, 0),
    voterNum: 5214,
    voteRewardDecoList: awards,
  }),
  'POST voteApplication/getAllList': (call) => ranking(call),
  'POST voteApplication/getList': (call) => ranking(call, call.data.rewardId),
  'POST voteApplication/addVisitLog': () => null,
  'GET share/wechat': ({ data }) => {
    const entry = entries.find((one) => sameId(one.applicationId, data.voteApplicationId))
    return { title: `请为${entry?.subjectName}投一票`, subtitle: '最美村晚节目评选', image: entry?.coverImg }
  },
  'GET share/poster': ({ data }) => {
    // An unknown id still gets a poster, with an empty title.
    const entry = entries.find((one) => sameId(one.applicationId, data.voteApplicationId))
    return {
      fileUrl: `/img/poster/megaphone-rose.svg?text=${encodeURIComponent(entry?.subjectName ?? '')}&small=${encodeURIComponent('请投我一票')}`,
    }
  },
} satisfies Routes
