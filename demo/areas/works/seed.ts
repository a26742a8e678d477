/*
 * Builds the starting labels, themes, works, authors and comments. Works come from `subjects`, and
 * their position decides id, type, author, size and click count, so nothing is random; times count
 * back from now. Authors and comments refer to works and members by fixed ids, so reordering the
 * subjects changes what they point at.
 */
import { films } from '../../clips'
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER, seededMember } from '../account/seed'
import { authorIdOf, newAuthor } from './authors'
import type { Author, Work, WorkComment } from './records'
import { subjects } from './subjects'

const ago = (hours: number) => timeText(Date.now() - hours * HOUR)

export const makeLabels = () => ['乡味', '农事', '村晚'].map((labelName, at) => ({ labelId: at + 1, labelName }))

export const makeThemes = () =>
  [
    ['灶台上的年味', 'steaming-bowl-peach', '家家都有拿手菜'],
    ['老手艺', 'basket-sand', '慢工出细活'],
    ['地里的四季', 'tractor-mint', '从播种到收成'],
  ].map(([themeName, picture, small], at) => ({
    themeId: at + 1,
    themeName,
    image: `/img/banner/${picture}.svg?${new URLSearchParams({ text: themeName, small })}`,
  }))

/**
 * Width and height pairs. Stepping by 3 through five entries visits them all: 0, 3, 1, 4, 2, and
 * round again.
 */
const SHAPES = [
  [600, 800],
  [800, 800],
  [800, 600],
  [600, 750],
  [720, 900],
]

export function makeWorks({ goods }: World): Work[] {
  // Doubles the list: 40 subjects give 80 works with the ids 801 to 880, which stay below the 901
  // used further down.
  const sequels = subjects.map((subject) => ({ ...subject, videoName: `${subject.videoName}（下集）` }))
  const shown = [...subjects, ...sequels].map(({ labelId, videoName, picture, introduction }, at): Work => {
    // Odd positions from 5 to the end of the first half become posts: 806, 808, 810 and so on.
    // Sequels are all videos.
    const isPost = at >= 5 && at < subjects.length && at % 2 === 1
    // The greedy first group leaves just the last word as tint: 'roasted-sweet-potato-peach' gives
    // 'roasted-sweet-potato' and 'peach'. A picture without a hyphen would throw in this line.
    const [, name, tint] = /^(.+)-(\w+)$/.exec(picture)!
    const [width, height] = SHAPES[(at * 3) % SHAPES.length]
    const images = ['single', 'trio', 'board'].map((view) => `/img/goods/${name}-${view}-${tint}.svg`)
    // Gives values from 180 to 9179 that look irregular: position 0 gives 5380, position 1 gives
    // 180 + 7931 = 8111.
    const clickNum = 180 + ((at * 2731 + 5200) % 9000)
    // The first match decides the work's shop, and only goods of that shop are bound, two at most.
    // Without a match the shop is 0 and no goods are bound.
    const alike = goods.filter(({ mainImage, state }) => state === 3 && mainImage.startsWith(`/img/goods/${name}-`))
    const storeId = alike[0]?.storeId ?? 0
    return {
      videoId: 801 + at,
      videoType: isPost ? 2 : 1,
      authorId: authorIdOf(at < 6 ? OWNER : 1002 + (at % 4)),
      labelId,
      themeId: labelId === 2 ? 3 : /竹篮|灯笼|模子|石磨/.test(videoName) ? 2 : 1,
      videoName,
      introduction,
      videoPath: isPost ? '' : films[picture].url,
      images: isPost ? images : images.slice(0, 1),
      width,
      height,
      videoContent: isPost ? `${videoName}。老一辈常说：${introduction}。照着做了几年，没有失过手。` : '',
      state: 2,
      remark: '',
      clickNum,
      likeNum: Math.round(clickNum / (9 + (at % 7))),
      auditState: 4,
      shelvesRemark: '',
      imageInfo: isPost ? JSON.stringify(images.map(() => ({ width, height }))) : '',
      storeId,
      goodsIds: alike
        .filter((one) => one.storeId === storeId)
        .slice(0, 2)
        .map(({ goodsId }) => goodsId),
      goodsClicks: {},
      createTime: ago(at * 19 + 2),
    }
  })

  // The demonstration member's works in every state, then another author's works for that member's shop.
  const others = [
    [OWNER, 102],
    [1002, 113],
  ].flatMap(([memberId, storeId], round) =>
    STANDINGS.map((standing, at): Work => {
      // Positions 7 to 12 serve as models for the first author and 13 to 18 for the second, so no
      // model is used twice.
      const model = shown[7 + round * STANDINGS.length + at]
      // Later spreads win: the model, then zero counts unless the state is 2 or 4, then the
      // standing. The clone keeps the model's arrays from being shared.
      return {
        ...structuredClone(model),
        ...(standing.state !== 2 && standing.state !== 4 && { clickNum: 0, likeNum: 0 }),
        ...standing,
        videoId: 901 + round * 10 + at,
        videoName: `再拍一回：${model.videoName}`.slice(0, 20),
        authorId: authorIdOf(memberId),
        storeId,
        goodsIds: goods
          .filter((one) => one.storeId === storeId && one.state === 3)
          .slice(at % 2, 2)
          .map(({ goodsId }) => goodsId),
        createTime: ago(125 + at * 3 + round),
      }
    }),
  )
  // Merges the extra works by time, since `works` must be newest first. The times are compared as
  // text.
  return [...shown, ...others].sort((a, b) => b.createTime.localeCompare(a.createTime))
}

/**
 * Each entry pairs a `state` with a fitting `auditState`. The length also sets how many extra
 * works each author gets and which models they use.
 */
const STANDINGS: Partial<Work>[] = [
  { state: 1, auditState: 1 },
  { state: 1, auditState: 3 },
  { state: 3, auditState: 2, remark: '封面看不清商品，请换一张' },
  { state: 3, auditState: 5, remark: '简介里不能留联系方式' },
  { state: 4, auditState: 4, remark: '商品已经过季', shelvesRemark: '商品已经过季' },
  { state: 2, auditState: 4 },
]

/**
 * The ids must match those of the last three authors in `makeAuthors`, which give these members
 * their permission states.
 */
export const makeApplicants = () => [
  seededMember(2501, '13800250001', '山里的小周', 'boy-sky'),
  seededMember(2502, '13800250002', '杨家果园', 'man-mint'),
  seededMember(2503, '13800250003', '赶集老刘', 'old-man-sand'),
]

export function makeAuthors(): Author[] {
  // `more` is spread last so that it can override the default permission 2.
  const author = (memberId: number, introduction: string, follows: number[], more: Partial<Author> = {}) => ({
    ...newAuthor(memberId),
    permissionState: 2,
    introduction,
    followIds: follows.map(authorIdOf),
    ...more,
  })
  return [
    author(OWNER, '住在西坑村，拍灶台上的家常味', [1002, 1004], { msgNum: 3, likeIds: [807, 808, 809, 811, 814] }),
    author(1002, '种了三十年菜，有问必答', [OWNER, 1005]),
    author(1003, '一村一村地走，一家一家地吃', [OWNER]),
    author(1004, '跟着潮水出海', [1002]),
    author(1005, '', [OWNER, 1003]),
    author(2501, '刚回村里的年轻人', [OWNER], { permissionState: 1 }),
    author(2502, '杨家三代种桃', [], { permissionState: 3, remark: '请先完善头像和简介' }),
    author(2503, '', [], { permissionState: 4, remark: '多次发布无关广告', forbidReason: '限制发布三十天' }),
  ]
}

const SAYINGS =
  '看饿了，周末就回去试试|小时候外婆就是这么做的|请问这个在哪里能买到？|学会了，谢谢分享|手艺真好，拍得也清楚|我们那边做法不太一样，下次比一比|已经下单了，等着尝尝|这才是家乡的味道|收藏了，过年用得上|要等多久才算好？|隔着屏幕都闻到香了'.split(
    '|',
  )
const ANSWERS = '我也想问|照着做一次就成了|火候最要紧|下回拍个更细的|同村的来点个赞'.split('|')

/** Seeds comments: several pages for the first video and the first post, a few for the next works. */
export function makeComments({ newId }: World): WorkComment[] {
  // Varies writer and likes by arithmetic: `who` 1 gives member 1002, an age of 1 hour drops the
  // first of the three likers, and 3 hours leaves none.
  const remark = (content: string, who: number, hours: number) => ({
    id: newId(),
    authorId: authorIdOf(1001 + (who % 5)),
    content,
    createTime: ago(hours),
    likedBy: [1002, 1003, 1004].slice(hours % 4).map(authorIdOf),
  })
  const counts = { 801: 13, 802: 3, 803: 2, 806: 23, 807: 4, 808: 3 }
  return Object.entries(counts).flatMap(([videoId, count], round) =>
    Array.from({ length: count }, (_, at) => {
      const comment = remark(SAYINGS[(at + round * 2) % SAYINGS.length], at + 1, at + round + 1)
      // The first comment of a video gets 3 replies, the second 5, later ones none. Dividing the
      // age dates replies after their comment: one from an hour ago has replies from 30, 20 and 15
      // minutes ago.
      const replies = ANSWERS.slice(0, [3, 5][at] ?? 0).map((content, place) => ({
        ...remark(content, at + place + 2, (at + round + 1) / (place + 2)),
        toAuthorId: comment.authorId,
      }))
      return { ...comment, videoId: Number(videoId), replies }
    }),
  )
}
