/*
 * Invents reviews for the goods by arithmetic instead of chance, so the same goods get the same
 * texts, reviewers and pictures each time. The kind of goods selects a list of texts and the sales
 * set the number of reviews. Only the times depend on the moment of the call.
 */
import { HOUR, timeText } from '../../core'
import type { Goods } from '../goods/records'
import type { Review } from './records'

const people = Object.entries({
  'woman-peach': '王*英 陈*梅 乐乐妈妈',
  'man-sky': '李*军 刘*强 一家四口',
  'girl-rose': '小满 青青草',
  'old-man-mint': '阳光老张 老赵',
  'farmer-cream': '山里人家 周*平',
  'old-woman-sand': '吴*芳 阿珍 孙*华',
  'boy-mint': '晨晨',
}).flatMap(([face, names]) =>
  names.split(' ').map((memberName) => ({ memberName, memberAvatar: `/img/avatar/${face}.svg` })),
)

/**
 * Review pictures depend on the remainder by 4, and this list has 12 entries, so only the texts at
 * index 1, 5 and 9 ever get pictures. Reordering the list changes which ones do.
 */
const food: [score: number, content: string, reply?: string][] = [
  [5, '第二次买了，跟上次一样好。老人家也说吃着像自己种的。'],
  [5, '包装很仔细，一个都没坏。味道正，比镇上超市的强。'],
  [5, '快递走了三天，打开还很新鲜，已经推荐给邻居。', '谢谢您，邻居来了记得报您的名字，送把小葱。'],
  [4, '东西不错，就是分量比想的少一点点。'],
  [5, ''],
  [4, '味道可以，孩子喜欢。希望箱子再结实些。'],
  [5, '给外地的女儿寄的，她说一打开就是家里的味道。'],
  [3, '一般，没有图片上那么大，但也能吃。', '您好，这批是中果，已经给您补了5元，不好意思。'],
  [5, '老板实在，多送了一小袋。'],
  [1, '坏了两个，联系之后很快就赔了，给个教训分。', '路上颠坏的，已全额赔付，包装我们又加了一层。'],
  [4, ''],
  [5, '回购不知道几次了，家里断了就难受。'],
]
const things: typeof food = [
  [5, '做工比想的细，拿在手里有分量。'],
  [5, '用了半个月才来评价，很顺手。', '好东西经得起用，坏了随时找我们。'],
  [4, '颜色和图片有一点差别，不影响用。'],
  [5, ''],
  [5, '给妈妈买的，她天天用，说比城里买的好。'],
  [3, '发货慢了两天，东西没问题。', '那几天下大雨，车进不来村，抱歉久等。'],
  [4, '价格实惠，够用。'],
  [2, '有一处毛边，自己磨了磨。', '给您寄个新的，旧的留着用，不用退。'],
  [5, '一眼就看得出是手工做的，有温度。'],
]
const visits: typeof food = [
  [5, '带孩子来玩了一上午，老板一家都很热情。'],
  [5, '到了报手机号就行，没有排队。', '下次来提前说一声，给您留靠窗的位子。'],
  [4, '地方好找，就是停车要走几步路。'],
  [5, ''],
  [5, '比城里的农家乐实在，走的时候还送了一把青菜。'],
  [3, '周末人多，等了半个钟头。', '抱歉久等，工作日来清静得多。'],
]

const textsFor = ({ isVirtualGoods, goodsParameterList }: Goods) => {
  if (isVirtualGoods !== 1) return visits
  // Things are to be used (长期使用), food is to be eaten.
  return goodsParameterList.some(({ parameterValue }) => parameterValue.endsWith('使用')) ? things : food
}

export function makeReviews(goods: Goods[]): Review[] {
  const reviews: Review[] = []
  for (const one of goods) {
    const texts = textsFor(one)
    // Rarely sold goods have no review yet, the most sold ones have several pages.
    const count = one.sales < 500 ? 0 : one.sales > 9000 ? 46 : 3 + (one.goodsId % 9)
    for (let at = 0; at < count; at++) {
      // The step of 7 shares no factor with the lengths of the text lists (12, 9, 6) or the 16
      // people, so each list is used up before it repeats. Goods 1001 start at 5005, which is food
      // text 1, then 8, then 3. A list of 7 or 14 texts would repeat a single one.
      const pick = one.goodsId * 5 + at * 7
      const [score, content, reply = ''] = texts[pick % texts.length]
      const product = one.products[pick % one.products.length]
      // Ids stay unique while goods have at most 100 reviews. Each review is 13 or 26 hours older
      // than the one before, so the reviews of one goods are already newest first.
      reviews.push({
        commentId: one.goodsId * 100 + at,
        goodsId: one.goodsId,
        productId: product.productId,
        specValues: product.specValues,
        memberId: 0,
        ...people[pick % people.length],
        score,
        content,
        images: pick % 4 === 1 ? one.goodsPics.slice(0, 1 + (pick % 3)) : [],
        replyContent: reply,
        createTime: timeText(Date.now() - (5 + at * 19 + (pick % 13)) * HOUR),
      })
    }
  }
  return reviews
}
