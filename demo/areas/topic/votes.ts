/**
 * Makes twelve vote entries from a list of titles. Ids, numbers, pictures and votes all follow
 * from a title's position.
 */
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

export const awards = [
  { rewardId: 1, rewardName: '最佳人气' },
  { rewardId: 2, rewardName: '最佳创意' },
]

/**
 * Votes fall by 213 per entry: the twelfth has 2860 - 11 * 213 = 517, and a fifteenth would drop
 * below zero.
 */
export const entries = shows.map((subjectName, at) => ({
  applicationId: 301 + at,
  activityId: 30,
  sn: at + 1,
  subjectName,
  coverImg: `/img/cover/${pictures[at % pictures.length]}.svg`,
  applicationNo: `${String(at + 1).padStart(3, '0')}号`,
  voteNum: 2860 - at * 213,
  rewardId: (at % 2) + 1,
}))
