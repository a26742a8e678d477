import type { DecoEntry, DecoItem } from './types'

const DEFAULT = '#FF8223'
/** Colour of the home's header while it shows the recommended goods. */
export const RECOMMEND_COLOR = DEFAULT
export const CATEGORY_BAND = 'linear-gradient(90deg, #6984a4 0%, #3a4b5c 100%)'

export const slideColor = ({ data }: Pick<DecoItem, 'data'>, slide: number) =>
  (data as DecoEntry[])[slide]?.bg_color || DEFAULT

/** Returns the background of the top carousel: the current slide's colour, plain or fading to white. */
export function bandColor(item: DecoItem, slide: number) {
  const color = slideColor(item, slide)
  return Number(item.swiper_bg_style) === 1 ? color : `linear-gradient(${color} 0%, ${color} 42%, #ffffff 100%)`
}
