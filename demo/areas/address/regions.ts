/** Province: city(districts). The three lower levels are made up from the names further down. */
const places = `
北京市:北京市(东城区 西城区 朝阳区 海淀区 丰台区 密云区 延庆区)
天津市:天津市(和平区 河西区 南开区 武清区 蓟州区)
河北省:石家庄市(长安区 正定县 平山县),保定市(竞秀区 易县 阜平县),张家口市(桥东区 怀来县 蔚县)
山西省:太原市(小店区 清徐县),大同市(平城区 浑源县),晋中市(榆次区 祁县 平遥县)
内蒙古自治区:呼和浩特市(新城区 托克托县),赤峰市(红山区 敖汉旗),呼伦贝尔市(海拉尔区 阿荣旗)
辽宁省:沈阳市(和平区 辽中区),大连市(中山区 庄河市),丹东市(振兴区 东港市)
吉林省:长春市(朝阳区 农安县),吉林市(船营区 舒兰市),延边朝鲜族自治州(延吉市 和龙市)
黑龙江省:哈尔滨市(道里区 南岗区 五常市 尚志市),牡丹江市(东安区 宁安市),齐齐哈尔市(龙沙区 拜泉县)
上海市:上海市(黄浦区 徐汇区 浦东新区 闵行区 松江区 崇明区)
江苏省:南京市(玄武区 鼓楼区 高淳区),苏州市(姑苏区 吴江区 昆山市),南通市(崇川区 通州区 如皋市),徐州市(云龙区 沛县)
浙江省:杭州市(上城区 西湖区 余杭区 临安区 桐庐县),宁波市(海曙区 余姚市 象山县),丽水市(莲都区 松阳县 遂昌县 龙泉市),舟山市(定海区 普陀区),温州市(鹿城区 泰顺县)
安徽省:合肥市(庐阳区 肥西县),黄山市(屯溪区 歙县 休宁县),六安市(金安区 金寨县)
福建省:福州市(鼓楼区 闽侯县),厦门市(思明区 同安区),宁德市(蕉城区 福鼎市 屏南县),龙岩市(新罗区 连城县 长汀县)
江西省:南昌市(东湖区 南昌县),赣州市(章贡区 宁都县 信丰县),上饶市(信州区 婺源县)
山东省:济南市(历下区 章丘区),青岛市(市南区 莱西市),烟台市(芝罘区 栖霞市),临沂市(兰山区 蒙阴县)
河南省:郑州市(金水区 中牟县),洛阳市(洛龙区 栾川县),周口市(川汇区 扶沟县 淮阳区)
湖北省:武汉市(江岸区 洪山区 黄陂区),宜昌市(西陵区 秭归县),恩施土家族苗族自治州(恩施市 利川市)
湖南省:长沙市(岳麓区 浏阳市),湘西土家族苗族自治州(吉首市 凤凰县 花垣县),邵阳市(双清区 隆回县)
广东省:广州市(天河区 越秀区 从化区),深圳市(南山区 福田区 龙岗区),梅州市(梅江区 大埔县),茂名市(茂南区 高州市)
广西壮族自治区:南宁市(青秀区 武鸣区),桂林市(象山区 阳朔县 龙胜各族自治县),百色市(右江区 田东县)
海南省:海口市(龙华区 琼山区),三亚市(吉阳区 崖州区)
重庆市:重庆市(渝中区 江北区 奉节县 巫山县 石柱土家族自治县)
四川省:成都市(锦江区 武侯区 蒲江县),眉山市(东坡区 青神县),凉山彝族自治州(西昌市 会理市 昭觉县)
贵州省:贵阳市(南明区 开阳县),黔东南苗族侗族自治州(凯里市 雷山县 从江县),遵义市(红花岗区 湄潭县)
云南省:昆明市(五华区 呈贡区),大理白族自治州(大理市 剑川县),普洱市(思茅区 澜沧拉祜族自治县)
西藏自治区:拉萨市(城关区 曲水县),林芝市(巴宜区 米林市)
陕西省:西安市(雁塔区 周至县),延安市(宝塔区 洛川县 宜川县),安康市(汉滨区 平利县)
甘肃省:兰州市(城关区 榆中县),定西市(安定区 岷县),天水市(秦州区 甘谷县)
青海省:西宁市(城中区 湟中区),海东市(乐都区 互助土族自治县)
宁夏回族自治区:银川市(兴庆区 贺兰县),固原市(原州区 隆德县)
新疆维吾尔自治区:乌鲁木齐市(天山区 达坂城区),阿克苏地区(阿克苏市 温宿县),和田地区(和田市 皮山县)
香港特别行政区:香港特别行政区(中西区 湾仔区 沙田区)
澳门特别行政区:澳门特别行政区(花地玛堂区 嘉模堂区)
台湾省:台北市(中正区 大安区),台中市(西屯区 丰原区)`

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

const three = (n: number) => String(n).padStart(3, '0')

const upper: Region[] = places
  .trim()
  .split('\n')
  .flatMap((line, p) => {
    const [province, cities] = line.split(':')
    const provinceCode = `CN${three(p + 1)}000000`
    const rows: Region[] = [{ regionCode: provinceCode, regionName: province, regionLevel: 1, parentCode: '0' }]
    cities.split(',').forEach((text, c) => {
      const [city, districts] = text.slice(0, -1).split('(')
      const cityCode = `CN${three(p + 1)}${three(c + 1)}000`
      rows.push({ regionCode: cityCode, regionName: city, regionLevel: 2, parentCode: provinceCode })
      districts.split(' ').forEach((district, d) => {
        const regionCode = `CN${three(p + 1)}${three(c + 1)}${three(d + 1)}`
        rows.push({ regionCode, regionName: district, regionLevel: 3, parentCode: cityCode })
      })
    })
    return rows
  })

/** Towns, committees and villages carry their parent's code and three more digits. */
function lower(parentCode: string, regionLevel: number): Region[] {
  const names = regionLevel === 4 ? towns : regionLevel === 5 ? committees : villages
  const seed = [...parentCode].reduce((sum, digit) => (sum * 7 + digit.charCodeAt(0)) % 9973, 0)
  // Some small places are not divided further.
  const count = regionLevel > 4 && parentCode.endsWith('004') ? 0 : 4 + (seed % 5)
  return Array.from({ length: count }, (_, at) => ({
    regionCode: `${parentCode}${three(at + 1)}`,
    regionName: names[(seed + at) % names.length],
    regionLevel,
    parentCode,
  }))
}

export function regionsBelow(parentCode: string): Region[] {
  const digits = parentCode.replace(/^CN/, '')
  if (!digits || digits === '0') return upper.filter((row) => row.regionLevel === 1)
  if (digits.length === 9 && digits.endsWith('000')) return upper.filter((row) => row.parentCode === parentCode)
  const level = digits.length / 3 + 1
  return level <= 6 ? lower(parentCode, level) : []
}

export function regionName(code: string | number = ''): string {
  const text = String(code)
  const rows = text.length > 11 ? regionsBelow(text.slice(0, -3)) : upper
  return rows.find((row) => row.regionCode === text)?.regionName ?? ''
}

/** The chain of places with these names, from the province down. */
export function placesNamed(...names: string[]): Region[] {
  const chain: Region[] = []
  for (const name of names) {
    const found = regionsBelow(chain.at(-1)?.regionCode ?? '').find((row) => row.regionName === name)
    if (!found) throw new Error(`no place ${name}`)
    chain.push(found)
  }
  return chain
}
