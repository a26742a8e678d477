/*
 * Holds the fixed menu of a seller's promotion tools, each with its text, target page, icon and
 * colour. The menu is built once, when the module loads, and callers get a filtered list in the
 * same order.
 */
import type { Tone } from '@/components/controls/types'
import type { RoutePath } from '@/platform/page'

const tile = (title: string, desc: string, routerPath: RoutePath, icon: string, tone: Tone) => ({
  title,
  desc,
  routerPath,
  icon,
  tone,
})

const TILES = [
  tile('秒杀', '快速抢购，引导顾客完成消费', '/seller_seckill/index', 'underway', 'red'),
  tile('拼团', '通过社交关系，降低拉新成本提高获客效率', '/seller_spell/index', 'friends', 'orange'),
  tile('阶梯团', '拓客工具，有效提高用户粘性', '/seller_activity/stepGroup/list', 'cluster', 'blue'),
  tile('网店墟券', '查看和管理网店内的墟券', '/seller_activity/coupon/list', 'coupon', 'red'),
  tile('满减', '开启满减活动，吸引用户进行购买', '/seller_activity/fullcut/list', 'gold-coin', 'orange'),
  tile('满N元折扣', '设置购买金额，促进商品成交', '/seller_activity/discountYuan/list', 'balance-list', 'purple'),
  tile('满N件折扣', '设置购买金额，促进商品成交', '/seller_activity/discountItem/list', 'bag', 'green'),
  tile('内容管理', '绑定网店，发布作品进行分销', '/seller_content/index', 'video', 'blue'),
  tile('预售', '提前预热 更好获客', '/seller_pre_sell/index', 'fire', 'orange'),
  tile('探店红包', '快速推广，获取流量', '/seller_packet/index', 'gift', 'red'),
  tile('推手管理', '设置商品分享佣金，获取推手流量', '/seller_spreader/index', 'share', 'green'),
  tile('头条管理', '绑定网店，发布头条信息', '/seller_headlines/index', 'volume', 'purple'),
]

/**
 * A union shop keeps just the one tile whose title matches exactly. Renaming that tile in `TILES`
 * without changing this text would leave such a shop with an empty menu. The returned array is
 * new, but its tiles are shared between calls.
 */
export const tilesOf = (isUnion: boolean) => TILES.filter(({ title }) => !isUnion || title === '内容管理')
