import { appSettings } from '@/config/settings'

/** Shortens a count: 12345 becomes "1.23w". Up to 9999 it stays as it is. */
export const initNum = (count: number) => (count > 9999 ? `${Number((count / 10000).toFixed(2))}w` : count)

/** Text colours of the comments in a live room. */
export const colorArray = ['#fb8615', '#f2f520', '#3eea02', '#41c3fd', '#0439eb', '#6d02de', '#e207a9', '#eb003b']

export const emojiPath = `${appSettings.imgUrl}emoji/`

const TITLES =
  '羊驼 神马 浮云 给力 围观 威武 熊猫 兔子 奥特曼 囧 互粉 礼物 微笑 嘻嘻 哈哈 可爱 可怜 抠鼻 吃惊 害羞 ' +
  '调皮 闭嘴 鄙视 爱你 流泪 偷笑 亲亲 生病 太开心 白眼 右哼哼 左哼哼 嘘 衰 委屈 呕吐 打哈欠 抱抱 怒 问号 ' +
  '馋 拜拜 思考 汗 打呼 睡 钱 失望 酷 好色 生气 鼓掌 晕 悲伤 抓狂 黑线 阴险 怒骂 心 伤心'

/** The emoticons of the chat. A message contains an emoticon as its title in brackets. */
export const emoji = TITLES.split(' ').map((title, index) => ({
  title,
  src: `emo_${String(index + 1).padStart(2, '0')}.gif`,
}))
