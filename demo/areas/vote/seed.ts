/*
 * Builds the vote campaigns and their entries from short tables. Each table line becomes an entry,
 * and its id, answers, media, votes and age follow from its position. Ids tie the records
 * together: those of fields and awards derive from the campaign's id, those of candidates from the
 * entry's id. Moving a line therefore changes its ids, and the positions in `OWN` and
 * `WITHOUT_VIDEO` have to move with it.
 */
import { clips } from '../../clips'
import { timeText } from '../../core'
import { banner, link, slide } from '../home/decoParts'
import { timesOf, type PHASES } from './phases'
import type { Application, Campaign } from './records'

/**
 * Award ids are counted from this id, so it must stay the lowest of the campaign ids.
 */
export const GALA = 30
const DISHES = 31
const HARVEST = 33
/**
 * Used both as the choices of field 3 and as the entries' answers to it, so a seeded answer is
 * always one of the choices.
 */
const TOWNS = ['古市镇', '大东坝镇', '象溪镇', '四都乡', '三都乡']

/** Form fields of a campaign. A field's id is the campaign's id followed by the field's type. */
const fieldsOf = (activityId: number, noun: string) =>
  [
    { fieldType: 1, fieldName: `${noun}名称`, fieldProperty: 2, fieldRemark: 'subjectName', showType: 0 },
    { fieldType: 2, fieldName: `${noun}介绍`, fieldProperty: 2, fieldRemark: 'subjectDesc' },
    { fieldType: 3, fieldName: '所在乡镇', fieldProperty: 2, fieldContent: JSON.stringify(TOWNS) },
    { fieldType: 4, fieldName: '参与人数' },
    { fieldType: 5, fieldName: '联系电话', fieldProperty: 2, showType: 0 },
    { fieldType: 6, fieldName: '相关链接' },
    { fieldType: 7, fieldName: '拉票口号' },
    { fieldType: 8, fieldName: '参赛照片' },
  ].map((field) => ({ id: activityId * 10 + field.fieldType, activityId, fieldProperty: 1, showType: 1, ...field }))

const ad = (picture: string, to: object) => ({ advImageFullPath: picture, data: JSON.stringify(to) })

/**
 * Campaign 30 gets award ids from 1, campaign 31 from 11 and campaign 33 from 31. An eleventh
 * award would take an id of the next campaign, and `campaignByAwards` needs ids that differ
 * between campaigns.
 */
const firstAward = (activityId: number) => (activityId - GALA) * 10 + 1

function campaign(
  id: number,
  [activityName, noun, picture, motto]: string[],
  phase: keyof typeof PHASES,
  awards: string[],
  more: Partial<Campaign> = {},
): Campaign {
  // `more` is spread last and so overrides any default. The rule text names 3 votes per award,
  // which has to agree with `votesPerAward`. The first award gets type 1, for which
  // `readApplication` demands a candidate, and the others get type 2.
  return {
    id,
    activityName,
    deleteState: 0,
    activityImgValue: JSON.stringify([
      slide(picture, activityName, motto),
      slide('trophy-yellow', '乡亲说了算', awards.join(' · ')),
    ]),
    activityRule: `<h3>谁能报名</h3><p>本县村民均可报名，${noun}经平台审核后参加评选。</p><h3>怎么投票</h3><p>每位会员在每个奖项有 <b>3</b> 票，可以投给同一个${noun}。刷票一经查实，取消参评资格。</p><h3>奖励</h3><p>各奖项前三名获得证书和墟券，在下一个墟日颁发。</p>`,
    voteDataName: `参选${noun}`,
    ...timesOf(phase),
    arrangeWay: 0,
    shareImg: `/img/cover/${picture}.svg`,
    isBrowseVote: 0,
    votePlayTime: 0,
    signLimit: 2,
    videoRequirement: 0,
    imgRequirement: 0,
    fieldList: fieldsOf(id, noun),
    rewardList: awards.map((rewardName, at) => ({
      id: firstAward(id) + at,
      activityId: id,
      rewardName,
      rewardType: at ? 2 : 1,
    })),
    votesPerAward: 3,
    isAllReward: 1,
    earlierVoters: 0,
    ...more,
  }
}

/**
 * The phases are set relative to the time of the call. Campaigns 32 and 34 get no entries from
 * `makeApplications`.
 */
export const makeCampaigns = () => [
  campaign(
    GALA,
    ['最美村晚节目评选', '节目', 'red-paper-lantern-red', '自己的舞台，自己的年'],
    'both',
    ['最佳人气', '最佳创意', '最具乡土味'],
    {
      isBrowseVote: 1,
      votePlayTime: 10,
      signLimit: 5,
      videoRequirement: 1,
      imgRequirement: 1,
      isAllReward: 0,
      earlierVoters: 15_214,
      subjectListImg: [
        ad(banner('teapot-mint', '冬日围炉煮茶', '看完节目，带一壶好茶回家'), link('topic', '', { decoId: 22 })),
        ad(banner('ticket-peach', '领券赶大集', '村晚期间天天有券'), link('voucher_center')),
      ],
      subjectDetailImg: [ad(banner('spiral-calendar-sand', '下个墟日见', '获奖节目到墟场巡演'), link('xuri_active'))],
    },
  ),
  campaign(DISHES, ['我家拿手菜', '菜品', 'pot-of-food-peach', '一道菜，一个村'], 'both', ['金锅铲奖', '最下饭奖'], {
    arrangeWay: 1,
    earlierVoters: 1630,
  }),
  campaign(32, ['春耕摄影赛', '作品', 'seedling-mint', '拍下田里的第一抹绿'], 'before', ['最佳作品'], {
    imgRequirement: 1,
  }),
  campaign(HARVEST, ['丰收节瓜王争霸', '瓜果', 'watermelon-mint', '比个头，也比甜'], 'ended', ['瓜王', '最甜奖'], {
    earlierVoters: 980,
  }),
  campaign(34, ['端午龙舟队评选', '队伍', 'fish-sky', ''], 'ended', ['最佳队伍'], { deleteState: 1 }),
]

/** Entries: name, picture and candidate. */
const SHOWS = `
祠堂唢呐队《抬花轿》 megaphone-rose 红旗村唢呐队
幼儿园合唱《小篱笆》 sunflower-cream 古市中心幼儿园
老梁家快板《果园账》 red-apple-cream 梁守田
广场舞《采茶忙》 leaf-mint 茶乡姐妹团
李师傅二胡独奏 wood-sand 李根生
妇女主任小品《谁来做饭》 cooking-peach 周桂香
返乡青年乐队《晒谷场》 sheaf-of-rice-cream 晒谷场乐队
村小诗朗诵《春耕》 seedling-mint 象溪村小
舞龙队《正月里》 red-paper-lantern-peach 山下阳舞龙队
外婆的童谣 moon-cake-sand 叶阿婆
支书的相声《修路》 tractor-sky 吴建国
绣娘走秀《蓝印花》 thread-sky 石仓绣坊
高腔选段《夫人戏》 folding-hand-fan-rose 玉岩高腔剧团
竹竿舞《庆丰年》 bamboo-mint 畲寨青年队
三句半《赶墟》 basket-sand 老街四老汉
渔鼓《松阴溪》 fish-sky 潘水根
独唱《蜂箱上的春天》 honeybee-cream 蓝小燕
腰鼓《红柿子》 tangerine-peach 沿坑岭头腰鼓队
木偶戏《巧媳妇》 yarn-rose 陈家班
武术《板凳拳》 chair-sand 横樟少年队
茶艺《一碗端午茶》 teapot-mint 徐秀兰
父子口技《农家早晨》 rooster-cream 何家父子
剪纸秀《窗花》 scissors-rose 毛金凤
合唱《稻花香》 cooked-rice-cream 水口合唱队
快板《新农具》 ladder-sand 刘大勇`

const DISH_LIST = `
煨盐鸡 rooster-sand 梅婆婆
黄米果 dango-cream 周桂香
冬笋炖咸肉 pot-of-food-peach 阿福
溪鱼烧豆腐 fish-sky 潘水根
灰汁糕 moon-cake-sand 叶阿婆`

const FRUITS = `
三十八斤大西瓜 watermelon-mint 老王
高山蜜瓜 melon-cream 蓝小燕
脆甜雪梨 pear-mint 梁守田`

/** Videos longer and shorter than the required watch time. The twelfth show has only pictures, on purpose. */
const VIDEOS = [clips.tour, clips.field, clips.tour, clips.lantern, clips.tea]
/**
 * Counted from zero, so this is entry 301 + 11 = 312.
 */
const WITHOUT_VIDEO = 11
/**
 * Entries take these in turn as their answer to field 6. The three pictures of an entry also take
 * them by position, so the list needs at least three items.
 */
const LINKS = ['/pages/index/topic?id=22', 'https://news.example.com/cunwan?year=2026&from=vote', '']

/**
 * The id ranges must not overlap, because `applicationOf` returns the first match. The 25 shows
 * use 301 to 325, the dishes 351 to 355 and the fruits 371 to 373.
 */
function entries(activityId: number, table: string, firstId: number, awards: number, mostVotes: number) {
  const rows = table.trim().split('\n')
  return rows.map((row, at): Application => {
    // Splits at single spaces, so none of the three parts may contain a space.
    const [subjectName, picture, candidateName] = row.split(' ')
    const applicationId = firstId + at
    // Entries of other campaigns have no video, cover or pictures. For them `firstPicture` falls
    // back to the photo among the answers.
    const hasWorks = activityId === GALA
    const video = hasWorks && at !== WITHOUT_VIDEO ? VIDEOS[at % VIDEOS.length] : undefined
    const cover = `/img/cover/${picture}.svg`
    const town = TOWNS[at % TOWNS.length]
    const story = hasWorks
      ? '农闲时排练了一个冬天，想演给回家过年的人看。'
      : '照着老一辈的法子，用的都是自家地里的东西。'
    // Must keep the order of the field types in `fieldsOf`, since the ids are made from the
    // position: in campaign 30, the phone number at 4 answers field 30 * 10 + 4 + 1 = 305.
    const answers = [
      subjectName,
      `来自${town}的${candidateName}，${story}`,
      town,
      String(1 + ((at * 5) % 12)),
      '13800138002',
      LINKS[at % LINKS.length],
      '乡里乡亲，请投一票！',
      cover,
    ]
    // Falls evenly down the table. With 25 rows and 1860 votes, the first entry has 1860, the
    // second 1786 and the last 74.
    const votes = Math.round(mostVotes * (1 - at / rows.length))
    // Awards after the first get 15 to 35 percent of `votes`. The first nomination is always kept,
    // while another is dropped if `(at + award) % 4` is 3, as for the second entry and the third
    // award. The creation times grow later down the table and would lie in the future from the
    // thirtieth line on.
    return {
      applicationId,
      activityId,
      memberId: 1003 + (at % 3),
      applicationNo: String(at + 1).padStart(3, '0'),
      subjectName,
      applyState: 2,
      auditRemark: '',
      downReason: '',
      createTime: timeText(Date.now() - (200 - at * 7) * 3_517_000),
      answers: Object.fromEntries(answers.map((answer, kind) => [activityId * 10 + kind + 1, answer])),
      nominations: Array.from({ length: awards }, (_, award) => ({
        rewardId: firstAward(activityId) + award,
        candidateId: applicationId * 10 + award,
        candidateName,
        voteNum: award ? Math.round(votes * (0.15 + ((at * 3 + award) % 5) / 20)) : votes,
      })).filter((_, award) => !award || (at + award) % 4 !== 3),
      signVideo: video?.url ?? '',
      coverImg: hasWorks ? cover : '',
      signImgList: hasWorks
        ? [cover, '/img/cover/red-paper-lantern-peach.svg', '/img/cover/trophy-cream.svg'].map((img, nth) => ({
            img,
            url: LINKS[nth],
          }))
        : [],
    }
  })
}

/** Entries of the demonstration member in various states, by their position in `SHOWS`. */
const OWN: Record<number, Partial<Application>> = {
  6: {},
  20: { downReason: '配乐未获授权，更换后可重新提交' },
  22: { applyState: 3, auditRemark: '视频声音太小，请重新录制' },
  23: { applyState: 1 },
}

export function makeApplications() {
  const shows = entries(GALA, SHOWS, 301, 3, 1860)
  for (const [at, state] of Object.entries(OWN)) {
    // Changes the entry inside `shows`, so the returned list contains it. The owner's id is
    // applied last, over the one that `entries` gave.
    const own = Object.assign(shows[Number(at)], state, { memberId: 1001 })
    // Waiting and rejected entries are not open to votes, so their seeded votes are removed. The
    // entry taken offline at position 20 keeps its votes, but `isLive` leaves it out of the
    // rankings.
    if (own.applyState !== 2) own.nominations.forEach((one) => (one.voteNum = 0))
  }
  return [...shows, ...entries(DISHES, DISH_LIST, 351, 2, 720), ...entries(HARVEST, FRUITS, 371, 2, 640)]
}
