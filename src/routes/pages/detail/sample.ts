/*
 * Supplies fixed content for a detail page and its share menu: a product with episodes,
 * suggestions and reviews.
 */
import { globalData } from '@/utils/globalData'

/**
 * `picture('goods/teacup-single-mint')` gives the image root followed by
 * 'goods/teacup-single-mint.svg', with no slash added between them. The lists below call it while
 * the module loads, so a later change of `globalData.imgUrl` doesn't reach them.
 */
const picture = (name: string) => `${globalData.imgUrl}${name}.svg`

export const detailData = {
  title: '高山云雾绿茶',
  title2: '清明前手采一芽一叶，铁锅炒青',
  imgList: ['teacup-single-mint', 'teapot-trio-cream', 'leaf-board-sand'].map((name) => ({
    src: picture(`goods/${name}`),
  })),
  episodeList: [1, 2, 3, 4, 5, 6, 7, 8],
  favorite: false,
  guessList: [
    { src: picture('goods/teapot-single-sand'), title: '福鼎老白茶饼', title2: '陈了五年，枣香足' },
    { src: picture('goods/blossom-single-rose'), title: '茉莉花茶', title2: '伏天的花，窨了六遍' },
    { src: picture('goods/honey-pot-single-cream'), title: '深山土蜂蜜', title2: '一年只割一次' },
    { src: picture('goods/cookie-single-peach'), title: '手工桃酥', title2: '配茶正好' },
  ],
  evaList: [
    {
      src: picture('avatar/old-man-mint'),
      nickname: '老王种菜',
      time: '04-12 09:20',
      zan: 54,
      content: '汤色清亮，第三泡还有回甘。',
    },
    {
      src: picture('avatar/girl-rose'),
      nickname: '小红在路上',
      time: '04-09 18:05',
      zan: 12,
      content: '给爸爸买的，他说比镇上的好喝。',
    },
  ],
}

export const shareList = [
  { icon: picture('logo/handshake-green'), text: '微信好友' },
  { icon: picture('logo/sunflower-mint'), text: '朋友圈' },
]
