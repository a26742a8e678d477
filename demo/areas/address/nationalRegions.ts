import { areaList } from '@vant/area-data'

/* Provinces, cities and districts under the market's own codes: "CN" and three digits for each level. */

export interface NationalRegion {
  regionCode: string
  regionName: string
  children?: NationalRegion[]
}

/** National numbers of the provinces in pinyin order. Their position gives our code: 安徽 001 to 重庆 034. */
const PROVINCES =
  '34 82 11 35 62 44 45 52 46 13 41 23 42 43 22 32 36 21 15 64 63 37 14 61 31 51 71 12 54 81 65 53 33 50'.split(' ')
const CHONGQING = '50'

const within = (list: Record<string, string>, start: string) =>
  Object.entries(list).filter(([code]) => code.startsWith(start))

const { compare } = new Intl.Collator('zh-CN')
/** Adds three digits to each place: its position in pinyin order. The order of the list does not change. */
function numbered(places: [code: string, name: string][]) {
  const bySound = places.map(([, name]) => name).sort(compare)
  return places.map(([code, name]) => [code, name, String(bySound.indexOf(name) + 1).padStart(3, '0')])
}

function city(prefix: string, start: string, regionName: string, number: string): NationalRegion {
  // Chongqing counts as one city with the number 002, but the codes of its districts contain 001.
  const isChongqing = start === CHONGQING
  const own = `${prefix}${number}`
  const districts = within(areaList.county_list, start).filter(([, name]) => name !== '其它区')
  return {
    regionCode: `${isChongqing ? `${prefix}002` : own}000`,
    regionName,
    children: [
      ...numbered(districts).map(([, regionName, number]) => ({ regionCode: `${own}${number}`, regionName })),
      { regionCode: `${own}999`, regionName: '其他区' },
    ],
  }
}

export const nationalRegions: NationalRegion[] = Object.entries(areaList.province_list).map(([code, name]) => {
  const start = code.slice(0, 2)
  const prefix = `CN${String(PROVINCES.indexOf(start) + 1).padStart(3, '0')}`
  const cities: [string, string][] = start === CHONGQING ? [[start, name]] : within(areaList.city_list, start)
  return {
    regionCode: `${prefix}000000`,
    regionName: name.replace(/市$/, ''),
    children: numbered(cities).map(([code, name, number]) => city(prefix, code.slice(0, 4), name, number)),
  }
})
