import { clips } from '../../clips'
import { timeText } from '../../core'
import type { World } from '../../world'
import { OWNER, seededMember } from '../account/seed'
import { authorIdOf, newAuthor } from './authors'
import type { Author, Work, WorkComment } from './records'

const ago = (hours: number) => timeText(Date.now() - hours * 3_600_000)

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

/** Title, picture and introduction. */
const FOOD = `
红薯窑怎么搭，三分钟学会|roasted-sweet-potato-peach|土块垒起来，火要烧透
一只竹篮的二十四道工序|basket-sand|李师傅编了四十年
清明前的第一锅茶|teapot-green|铁锅要烫，手要快
跟着奶奶做桃酥|cookie-peach|猪油、面粉、一把芝麻
稻田里抓鱼|fish-blue|放水那天全村都来
柴火腊肉熏足四十天，切开是透亮的|bacon-rose|松柏枝加橘子皮
割蜜啦|honey-pot-yellow|一年只割这一回
荠菜饺子这样调馅不出水|dumpling-mint|先拌油，后放盐
霜降后的柿饼|dried-persimmon-cream|捏三遍才出霜
自家酿米酒，三天就能喝|sake-sky|酒曲要等饭凉了再拌
土鸡汤只放两片姜|rooster-cream|小火炖足两个钟头
糖炒板栗|chestnut-sand|划一刀，好剥壳
一坛剁椒吃一年|hot-pepper-peach|坛沿水不能干
咸鸭蛋个个流油的窍门|egg-sky|先在白酒里滚一圈
新米煮的第一锅饭|cooked-rice-mint|水比平时少放一点
手擀面，醒面比揉面要紧|steaming-bowl-cream|盖上湿布等半个钟头
开海第一网的梭子蟹|crab-blue|清蒸十二分钟
老式月饼的木模子|moon-cake-yellow|太爷爷传下来的
熬麦芽糖|candy-pink|挂旗就能关火
冬笋藏在哪儿，看竹梢就知道|bamboo-green|梢头朝哪，竹鞭朝哪
晒秋|ear-of-corn-yellow|屋顶上铺满了
扎一对过年的红灯笼|red-paper-lantern-rose|竹篾先泡一夜
石磨豆腐|beans-sand|卤水要一点点地点
围炉烤橘子|tangerine-peach|皮焦了就好`

const FARM = `
苹果套袋和不套袋，差别在哪儿|red-apple-rose|摘袋以后晒十天上色
大棚草莓头一茬|strawberry-pink|蜜蜂授的粉
葡萄冬剪留几个芽|grapes-sky|壮枝多留，弱枝少留
收稻子|sheaf-of-rice-yellow|趁着晴天抢收
小鸡出壳头三天怎么喂|hatching-chick-cream|先喝水，再开食
打了霜的青菜最甜|leafy-green-mint|早上带着露水割
拖拉机入冬前的保养|tractor-green|水箱一定要放空
香菇棒出菇了|mushroom-sand|温差大，花纹才好看
挑西瓜听声音|watermelon-mint|咚咚响的熟了
种蒜不出九月|garlic-cream|尖头朝上，盖一指土
起土豆|potato-sand|一窝能有七八个
番茄打杈，留一根主干就够了|tomato-peach|晴天上午动手
鸭子下田除草|duck-blue|一亩放十五只
猕猴桃授粉|kiwi-fruit-green|一朵雄花点五朵
育苗盘里的春天|seedling-mint|出芽就要见光
向日葵开了一坡|sunflower-yellow|再过一个月收瓜子`

const SHAPES = [
  [600, 800],
  [800, 800],
  [800, 600],
  [600, 750],
  [720, 900],
]

export function makeWorks({ goods }: World): Work[] {
  const films = Object.values(clips)
  const rows = [FOOD, FARM].flatMap((text, label) =>
    text
      .trim()
      .split('\n')
      .map((line) => ({ labelId: label + 1, fields: line.split('|') })),
  )
  const sequels = rows.map(({ labelId, fields: [name, ...rest] }) => ({
    labelId,
    fields: [`${name}（下集）`, ...rest],
  }))
  const shown = [...rows, ...sequels].map(({ labelId, fields: [videoName, picture, introduction] }, at): Work => {
    const isPost = at >= 5 && at < rows.length && at % 2 === 1
    const [, name, tint] = /^(.+)-(\w+)$/.exec(picture)!
    const [width, height] = SHAPES[(at * 3) % SHAPES.length]
    const images = ['single', 'trio', 'board'].map((view) => `/img/goods/${name}-${view}-${tint}.svg`)
    const clickNum = 180 + ((at * 2731 + 5200) % 9000)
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
      videoPath: isPost ? '' : films[at % films.length].url,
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

  // The demonstration member's works in every state, and those for her shop.
  const others = [
    [OWNER, 102],
    [1002, 113],
  ].flatMap(([memberId, storeId], round) =>
    STANDINGS.map((standing, at): Work => {
      const model = shown[7 + round * STANDINGS.length + at]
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
  return [...shown, ...others].sort((a, b) => b.createTime.localeCompare(a.createTime))
}

const STANDINGS: Partial<Work>[] = [
  { state: 1, auditState: 1 },
  { state: 1, auditState: 3 },
  { state: 3, auditState: 2, remark: '封面看不清商品，请换一张' },
  { state: 3, auditState: 5, remark: '简介里不能留联系方式' },
  { state: 4, auditState: 4, remark: '商品已经过季', shelvesRemark: '商品已经过季' },
  { state: 2, auditState: 4 },
]

export const makeApplicants = () => [
  seededMember(2501, '13800250001', '山里的小周', 'boy-sky'),
  seededMember(2502, '13800250002', '杨家果园', 'man-mint'),
  seededMember(2503, '13800250003', '赶集老刘', 'old-man-sand'),
]

export function makeAuthors(): Author[] {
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

/** Three pages under the first video and the first post, a few under the next works. */
export function makeComments({ newId }: World): WorkComment[] {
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
      const replies = ANSWERS.slice(0, [3, 5][at] ?? 0).map((content, place) => ({
        ...remark(content, at + place + 2, (at + round + 1) / (place + 2)),
        toAuthorId: comment.authorId,
      }))
      return { ...comment, videoId: Number(videoId), replies }
    }),
  )
}
