/*
 * Holds the rules for spending red packets and coins and for showing their history. `placeToUse`
 * sends a goods packet to an order and other packets to the shop through `packetShop`. `coinFlow`
 * and `packetFlow` turn backend rows into a `Flow`, and both leave the sign, time and default
 * status to `movement`.
 */
import type { CashPacket, GoodsPacket, PacketFlow } from '@/api/promotion/front/adRedPacket'
import type { Coin, CoinFlow } from '@/api/promotion/front/platformCoin'
import type { Address } from '@/platform/page'
import { twoDecimals } from '@/utils/money'
import type { Amount, Id } from '@/utils/types'

export const CASH = 1
export const GOODS = 2
const PACKET_ORDER = 603
const BUY_NOW = 2
const RECEIVED = 1

export const noPackets = (kind: number) => (kind === GOODS ? '暂无商品红包~' : '暂无现金红包~')

/**
 * The backend's values may be texts or numbers, so both are converted. A missing value becomes NaN
 * and makes the coin unusable.
 */
export const isUsable = ({ useType, amount }: Pick<Coin, 'useType' | 'amount'>) =>
  Number(useType) === 1 && Number(amount) > 0

/** Returns the shop's page with the goods that a red packet or a coin can pay for. Coins have no `promotionId`. */
export const packetShop = (vid: Id, promotionId: Id = 0, redPacketType = CASH): Address => ({
  path: '/standard/store/shopHomePage',
  query: { vid, redPacketType, promotionId, promotionType: PACKET_ORDER },
})

/** Returns the page on which a red packet is used. */
export function placeToUse(packet: CashPacket | GoodsPacket, storeId: Id, kind: number): Address {
  const { redPacketType, activityId: promotionId } = packet
  // The packet's own type decides here, not `kind`, which is only passed on to the shop page. The
  // check must come first, because the cast below relies on it.
  if (Number(redPacketType) !== GOODS) return packetShop(storeId, promotionId, kind)
  const { goodsId, productId, currentSpecNum: numbers } = packet as GoodsPacket
  return {
    path: '/expackage/order/confirmOrder',
    query: { goodsId, productId, numbers, ifcart: BUY_NOW, redPacketType, promotionId, promotionType: PACKET_ORDER },
  }
}

/** One income or expense of coins or red packets, as its row shows it. */
export interface Flow {
  /**
   * Ready for display: `amount` already contains the sign and `¥`, as in `+¥3.00`.
   */
  title: string
  notes: string[]
  amount: string
  time: string
  /**
   * Missing if the backend sends no text and the type of the change is not in `STATUS`.
   */
  status?: string
  isIncome: boolean
}

const STATUS: Record<number, string | undefined> = { 1: '到账', 2: '已使用', 3: '已过期' }

/**
 * The sign comes from `flowType` alone, and types other than `RECEIVED` count as expenses. A coin
 * change of -3 with type 2 shows `-¥3.00`.
 */
function movement({ flowType, flowTime }: CoinFlow | PacketFlow, amount: string) {
  const isIncome = Number(flowType) === RECEIVED
  return { isIncome, amount: (isIncome ? '+' : '-') + amount, time: flowTime, status: STATUS[flowType] }
}

/**
 * Drops the backend's own sign, as `movement` puts one in front. Without this, -3 would give
 * `-¥-3.00`.
 */
const unsigned = (amount: Amount) => twoDecimals(Math.abs(Number(amount)))

/**
 * The backend's status text comes after `movement` in the object, so it replaces the default
 * status. An empty text leaves the default in place.
 */
export const coinFlow = (row: CoinFlow): Flow => ({
  ...movement(row, `¥${unsigned(row.amount)}`),
  ...(row.statusText && { status: row.statusText }),
  title: row.title || '墟币余额汇总',
  notes: [`${row.fairName ?? ''} · 墟币 `],
})

/**
 * Goods packets get an additional note with their quantity.
 */
export const packetFlow = (row: PacketFlow, kind: number): Flow => ({
  ...movement(row, `¥${kind === GOODS ? unsigned(row.amount) : twoDecimals(row.amount)}`),
  title: row.redPacketName,
  notes: [...(kind === GOODS ? [`数量:${row.quantity ?? ''}`] : []), `网店名称:${row.storeName}`],
})
