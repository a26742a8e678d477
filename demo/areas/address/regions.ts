import { nationalRegions, type NationalRegion } from './nationalRegions'
import type { RegionCodes } from './records'

/** Places that the seed data needs, by the place above them. All other places below a district are invented. */
const seeded: Record<string, string> = {
  松阳县:
    '古市镇 四都乡 西屏街道 双桥镇 玉岩镇 象溪镇 大东坝镇 新兴镇 叶村乡 斋坛乡 三都乡 竹源乡 赤寿乡 樟溪乡 枫坪乡 板桥乡 裕溪乡 安民乡',
  古市镇: '红旗村',
  红旗村: '水口',
  四都乡: '西坑村',
  洛川县: '凤栖街道',
  临安区: '天目山镇',
  天目山镇: '溪头村',
  雷山县: '西江镇',
  五常市: '民乐乡',
  民乐乡: '友谊村',
  福鼎市: '点头镇',
  点头镇: '柏柳村',
  宁都县: '黄陂镇',
  黄陂镇: '红旗村',
  普陀区: '沈家门街道',
  通州区: '二甲镇',
  青神县: '青竹街道',
  扶沟县: '城关镇',
  连城县: '莲峰镇',
  莲峰镇: '江坊村',
}

const towns =
  '城关镇 溪口镇 双桥镇 古市镇 四都乡 大坪镇 龙泉街道 白石镇 青山乡 太平镇 新民街道 柳树镇 石门乡 三河镇 东湖街道 云峰镇'.split(
    ' ',
  )
const committees = '西坑村 前进村 红旗村 上洋村 桥头村 梅溪村 黄泥岭村 和平社区 向阳村 枫林村 石塘村 新建社区'.split(
  ' ',
)
const villages = '西坑 上坪 下坪 老屋场 竹林湾 井头 大樟树 水口 瓦窑 沙田 柿子坳 长岭'.split(' ')

export interface Region {
  regionCode: string
  regionName: string
  regionLevel: number
  parentCode: string
}

const flat = (rows: NationalRegion[], regionLevel: number, parentCode: string): Region[] =>
  rows.flatMap(({ regionCode, regionName, children = [] }) => [
    { regionCode, regionName, regionLevel, parentCode },
    ...flat(children, regionLevel + 1, regionCode),
  ])
const upper = new Map<string, Region>()
const upperBelow = new Map<string, Region[]>()
for (const row of flat(nationalRegions, 1, '0')) {
  upper.set(row.regionCode, row)
  upperBelow.set(row.parentCode, [...(upperBelow.get(row.parentCode) ?? []), row])
}

/** Returns the places below a district, town or community. Their codes are the parent's plus three digits. */
function lower({ regionCode: parentCode, regionName, regionLevel }: Region): Region[] {
  const names = [towns, committees, villages][regionLevel - 3]
  const own = seeded[regionName]?.split(' ') ?? []
  // Some places have none below them, such as "其他区".
  const isLast = regionLevel === 3 ? parentCode.endsWith('999') : parentCode.endsWith('004')
  if (!names || (isLast && !own.length)) return []
  const seed = [...parentCode].reduce((sum, digit) => (sum * 7 + digit.charCodeAt(0)) % 9973, 0)
  const madeUp = Array.from(
    { length: regionName === '松阳县' ? 0 : 4 + (seed % 5) },
    (_, at) => names[(seed + at) % names.length],
  )
  return [...new Set([...own, ...madeUp])].map((regionName, at) => ({
    regionCode: `${parentCode}${String(at + 1).padStart(3, '0')}`,
    regionName,
    regionLevel: regionLevel + 1,
    parentCode,
  }))
}

export function regionOf(code: string | number = ''): Region | undefined {
  const text = String(code)
  return text.length > 11 ? regionsBelow(text.slice(0, -3)).find((row) => row.regionCode === text) : upper.get(text)
}

export const regionName = (code?: string | number) => regionOf(code)?.regionName ?? ''

/** Returns the regions below a parent. Without a parent, these are the provinces. */
export function regionsBelow(parentCode: string): Region[] {
  const parent = regionOf(parentCode)
  if (parent && parent.regionLevel >= 3) return lower(parent)
  const code = /^(CN)?0?$/.test(parentCode) ? '0' : parentCode
  return upperBelow.get(code) ?? []
}

/** Returns the regions that an address begins with: four for "浙江省丽水市松阳县古市镇兴隆街". */
export function placesIn(address: string, parentCode = '0'): Region[] {
  const place = regionsBelow(parentCode).find((row) => address.startsWith(row.regionName))
  return place ? [place, ...placesIn(address.slice(place.regionName.length), place.regionCode)] : []
}

/** Returns the region codes of an address. Throws if it contains no district. */
export function codesOf(address: string): RegionCodes {
  const places = placesIn(address)
  if (places.length < 3) throw new Error(`no district in ${address}`)
  const code = (level: number) => places[level]?.regionCode ?? 0
  return {
    provinceCode: code(0),
    cityCode: code(1),
    districtCode: code(2),
    townCode: code(3),
    committeeCode: code(4),
    villageCode: code(5),
  }
}
