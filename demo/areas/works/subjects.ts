/** Title, picture and introduction of each work. */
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

/**
 * Lines are split at `|`, so no field may contain that sign. The position matters: 24 food lines
 * come first, so the first line here becomes work 825, and a line inserted earlier shifts all
 * later ids, including those that comments and openings name. The picture of a short video also
 * needs an entry in `films`.
 */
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

/** Subjects from which the works are seeded. */
export const subjects = [FOOD, FARM].flatMap((text, label) =>
  text
    .trim()
    .split('\n')
    .map((line) => {
      // `trim` has already removed the line breaks at both ends of the text; they would otherwise
      // yield subjects without a picture, on which `makeWorks` fails.
      const [videoName, picture, introduction] = line.split('|')
      return { labelId: label + 1, videoName, picture, introduction }
    }),
)
