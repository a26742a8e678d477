/*
 * Turns a nested table of names into a flat list of categories, once when the module loads. Ids
 * follow the order in which rows are added, so a parent comes before its children. A name inserted
 * in the table shifts the ids of all rows after it, which matters to whatever refers to a category
 * by its number.
 */
import type { Category } from './records'

/** First level: { second level: { third level: picture } }. */
const tree: Record<string, Record<string, Record<string, string>>> = {
  新鲜水果: {
    '苹果/梨/桃': { 苹果: 'red-apple', 梨: 'pear', 桃子: 'peach' },
    柑橘柚橙: { 橘子: 'tangerine', 橙子柠檬: 'lemon' },
    '瓜果/浆果': { 西瓜甜瓜: 'watermelon', 葡萄: 'grapes', 草莓蓝莓: 'strawberry' },
    '猕猴桃/热带水果': { 猕猴桃: 'kiwi-fruit', 热带水果: 'mango' },
  },
  时令蔬菜: {
    '叶菜/瓜果': { 叶菜: 'leafy-green', 瓜茄豆: 'tomato' },
    '根茎/薯芋': { 薯类: 'roasted-sweet-potato', 葱姜蒜: 'garlic', 玉米萝卜: 'ear-of-corn' },
    '菌菇/山野菜': { 鲜菌鲜笋: 'brown-mushroom' },
  },
  粮油干货: {
    '米面/杂粮': { 大米: 'cooked-rice', 杂粮豆类: 'beans', 面条粉丝: 'steaming-bowl' },
    '食用油/调味': { 食用油: 'olive', 酱料调味: 'hot-pepper' },
    '山珍/干果': { 菌菇干货: 'mushroom', 坚果炒货: 'chestnut' },
  },
  肉禽蛋奶: {
    '蛋类/禽肉': { 鸡蛋鸭蛋: 'egg', 土鸡土鸭: 'rooster' },
    '猪牛羊/腊味': { 鲜肉: 'cut-of-meat', 腊肉香肠: 'bacon' },
  },
  水产海鲜: {
    '鲜活/干货': { 鱼虾蟹: 'shrimp', 海味干货: 'fish' },
  },
  茶酒蜂蜜: {
    '茶叶/花茶': { 绿茶: 'teacup', 红茶白茶: 'teapot', 花草茶: 'blossom' },
    '米酒/蜂蜜': { 米酒果酒: 'sake', 蜂蜜: 'honey-pot' },
  },
  糕点零食: {
    '糕点/小吃': { 传统糕点: 'moon-cake', 果干薯干: 'cookie' },
    '糖果/饮品': { 糖果饮品: 'candy' },
  },
  民间手作: {
    '布艺/鞋服': { 布鞋棉袜: 'flat-shoe', 刺绣布艺: 'thread' },
    '竹编/陶木': { 竹编篮筐: 'basket', 陶瓷木器: 'amphora', 节庆用品: 'red-paper-lantern' },
  },
  日用百货: {
    '清洁/厨房': { 清洁用品: 'broom', 厨房用具: 'cooking' },
    '家居/雨具': { 家居雨具: 'umbrella' },
  },
  农资园艺: {
    '种子/苗木': { 蔬菜种子: 'seedling', 花卉果苗: 'potted-plant' },
    '农具/工具': { 农具工具: 'hammer-and-pick' },
  },
  乡村生活: {
    '住宿/体验': { 民宿: 'house-with-garden', 采摘门票: 'ticket' },
    '服务/展示': { 生活服务: 'mobile-phone', 农机展示: 'tractor' },
  },
}

function build(): Category[] {
  const all: Category[] = []
  const add = (categoryName: string, parentId: number, grade: Category['grade'], picture: string) => {
    // Rows are only added, so the length plus one is a new id. 新鲜水果 gets 1, 苹果/梨/桃 gets 2, its
    // three children get 3 to 5, and 柑橘柚橙 gets 6.
    const categoryId = all.length + 1
    all.push({ categoryId, categoryName, parentId, grade, image: `/img/icon/${picture}.svg` })
    return categoryId
  }
  // The keys come back in the order written, because none of them is a whole number. JavaScript
  // would move such a key to the front and change the ids.
  for (const [first, seconds] of Object.entries(tree)) {
    // The upper levels borrow the picture of their first third-level category, so 新鲜水果 shows
    // `red-apple`. This needs at least one entry in every branch.
    const firstPicture = Object.values(Object.values(seconds)[0])[0]
    const firstId = add(first, 0, 1, firstPicture)
    for (const [second, thirds] of Object.entries(seconds)) {
      const secondId = add(second, firstId, 2, Object.values(thirds)[0])
      for (const [third, picture] of Object.entries(thirds)) add(third, secondId, 3, picture)
    }
  }
  return all
}

export const categories = build()
