/*
 * Builds the demo's platform-wide promotion records: activity labels, seckills with their stages,
 * and the full discounts of some shops. Times count from the moment the makers run, so the data
 * keeps its mix of past, running and coming entries. Ids follow from positions in the tables, and
 * the seed activities pick labels and stages by position, so moving a row changes what they refer
 * to.
 */
import { HOUR, timeText } from '../../core'
import type { ActivityLabel, FullDiscount, PlatformSeckill } from './records'

export const inHours = (hours: number) => timeText(Date.now() + hours * HOUR)
/**
 * Rounds down to the full hour before adding: at 10:40, 3 gives 13:00 and -2 gives 08:00.
 */
export const onTheHour = (hours: number) => timeText((Math.floor(Date.now() / HOUR) + hours) * HOUR)

const LABELS = {
  102: ['田头直发', '居家日用', '年货拼单'],
  103: ['时令鲜货', '节庆预订'],
  104: ['今日必抢', '农家好味', '往期专场'],
  105: ['粮油囤货', '山货特产'],
}
const HIDDEN = '往期专场'

/** Returns the id of the label at position `at` among the labels of this type. */
export const labelIdOf = (promotionType: number, at = 0) => promotionType * 10 + at + 1

export const makeLabels = (): ActivityLabel[] =>
  Object.entries(LABELS).flatMap(([type, names]) =>
    names.map((labelName, at) => ({
      labelId: labelIdOf(Number(type), at),
      labelName,
      promotionType: Number(type),
      isShow: labelName === HIDDEN ? 0 : 1,
    })),
  )

export const FIRST_SECKILL = 701

/** Seckills: name, picture, and their stages as "from:to" in hours from now. */
const SECKILLS = [
  ['整点秒杀', 'alarm-clock', '-2:3 4:8 28:32'],
  ['赶墟日全天抢', 'market', '-1:30 48:72'],
  ['年货节农家特产限时秒杀专场', 'red-paper-lantern', '72:76 96:100 120:124'],
  ['9.9元鲜果场', 'tangerine', '100:112 124:136'],
  ['山货干货专场', 'mushroom', '150:156'],
  ['粮油囤货日', 'sheaf-of-rice', '170:182'],
  ['早市六点抢', 'leafy-green', '200:202 224:226'],
  ['手作好物夜市', 'basket', '250:254'],
  ['茶香蜜甜专场', 'honey-pot', '300:312'],
  ['春耕农资秒杀', 'seedling', '400:424'],
  ['海鲜开渔抢鲜', 'crab', '500:506'],
  ['秋收节秒杀', 'ear-of-corn', '-500:-490 -476:-466'],
]

export const makeSeckills = (): PlatformSeckill[] =>
  SECKILLS.map(([seckillName, picture, slots], at) => {
    const seckillId = FIRST_SECKILL + at
    const hours = slots.split(' ').map((slot) => slot.split(':').map(Number))
    // There are names for three places only, so a seckill can have at most three slots. Seckill
    // 701 gets the stages 7011, 7012 and 7013.
    const stages = hours.map(([from, to], place) => ({
      stageId: seckillId * 10 + place + 1,
      stageName: `第${'一二三'[place]}场`,
      startTime: onTheHour(from),
      endTime: onTheHour(to),
    }))
    // Slots must be in ascending order, since the end of the last one closes both the seckill and
    // the sign-up.
    const { endTime } = stages.at(-1)!
    // Sign-up opens 120 hours before now or before the first stage, whichever is earlier: at -120
    // for a first stage at 72, at -620 for one at -500.
    return {
      seckillId,
      seckillName,
      picture: `/img/goods/${picture}-single-${['peach', 'cream', 'rose'][at % 3]}.svg`,
      startTime: stages[0].startTime,
      endTime,
      joinStartTime: onTheHour(Math.min(0, hours[0][0]) - 120),
      joinEndTime: endTime,
      stages,
    }
  })

/** Full discounts (满减) by shop: "99-10" takes ¥10 off an order of ¥99 or more. */
const REDUCTIONS = { 101: '99-10 199-25', 102: '88-8', 104: '68-5 128-15', 106: '200-20', 112: '49-4 99-12' }

/**
 * Integer keys are walked in ascending order, so shop 101 gets promotion 601 and shop 112 gets
 * 605.
 */
export const makeFullDiscounts = (): FullDiscount[] =>
  Object.entries(REDUCTIONS).map(([storeId, levels], at) => ({
    promotionId: 601 + at,
    promotionType: 201,
    promotionName: '全店满减',
    storeId: Number(storeId),
    startTime: onTheHour(-240),
    endTime: onTheHour(2400),
    levels: levels.split(' ').map((level) => {
      const [fullValue, minusValue] = level.split('-').map(Number)
      return { fullValue, minusValue }
    }),
  }))
