import solarLunar from 'solarlunar'
import { timeText } from '../../core'
import type { World } from '../../world'
import type { Fair } from './records'

const THREES = ['初三', '十三', '廿三']
const EIGHTS = ['初八', '十八', '廿八']
const TOWNS = ['古市', '西屏', '玉岩', '象溪', '大东坝', '新兴', '叶村', '斋坛', '三都', '竹源', '四都', '赤寿', '樟溪']

/** Creates the fairs (墟). All towns have one on lunar days ending in 8, the first five also on days ending in 3. */
export const makeFairs = (): Fair[] =>
  TOWNS.map((fairName, at) => ({
    id: 7101 + at,
    fairName,
    lunarDates: at < 5 ? [...THREES, ...EIGHTS] : [...EIGHTS],
    miniAppId: at % 4 ? '' : `wx-fair-${7101 + at}`,
    visits: 0,
  }))

export function lunarName(time = timeText()) {
  const [year, month, day] = time.split(/\D/).map(Number)
  const lunar = solarLunar.solar2lunar(year, month, day)
  return lunar === -1 ? '' : lunar.dayCn
}

/** Returns the fairs on a day, by default today. */
export const fairsOn = ({ fairs }: World, time?: string) =>
  fairs.filter(({ lunarDates }) => lunarDates.includes(lunarName(time)))
