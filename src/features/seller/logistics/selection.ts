import { reactive } from 'vue'
import { citiesOf, type AreaEntry, type City } from './template'

/** Holds the cities chosen for a row. Choosing a region in `held` (rows of the other kind) returns an error message. */
export function makeSelection(given: AreaEntry[], held: AreaEntry[], isDelivery: boolean) {
  const chosen = reactive(new Set(citiesOf(given).map(({ regionCode }) => regionCode)))
  const locked = new Set([...held, ...citiesOf(held)].map(({ regionCode }) => regionCode))
  const inOtherRow = `已在${isDelivery ? '不' : ''}配送地区中存在，请去除！`

  const isOn = ({ regionCode }: City) => chosen.has(regionCode)
  const isLocked = ({ regionCode }: City) => locked.has(regionCode)
  const isTicked = ({ children }: AreaEntry) => children.some(isOn)
  const turn = ({ regionCode }: City, on: boolean) => void (on ? chosen.add(regionCode) : chosen.delete(regionCode))

  return {
    isOn,
    isLocked,
    isTicked,

    clkChk(province: AreaEntry) {
      if (isLocked(province)) return `【${province.regionName}】或其下部分地区${inOtherRow}`
      const on = !isTicked(province)
      for (const city of province.children) turn(city, on)
    },

    clkChild: (city: City) =>
      !isOn(city) && isLocked(city) ? `【${city.regionName}】${inOtherRow}` : turn(city, !isOn(city)),

    /** Returns the ticked cities in the tree's order, without those that the tree lacks. */
    choice: (tree: AreaEntry[]): AreaEntry[] =>
      tree.filter(isTicked).map(({ regionCode, regionName, children }) => ({
        regionCode,
        regionName,
        children: children.filter(isOn).map(({ regionCode, regionName }) => ({ regionCode, regionName })),
      })),
  }
}

export type Selection = ReturnType<typeof makeSelection>
