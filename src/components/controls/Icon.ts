import { h, type FunctionalComponent } from 'vue'

interface IconProps {
  name: string
  /** A number is in px. */
  size?: number | string
  color?: string
}

const length = (size: IconProps['size']) => (Number(size) ? `${size}px` : String(size))

/** Replaces Vant's `<van-icon>`, which renders twenty times slower: pages show dozens of icons. */
const Icon: FunctionalComponent<IconProps> = ({ name, size, color }) =>
  h('i', {
    class: `van-icon van-icon-${name}`,
    style: size || color ? { color, fontSize: size ? length(size) : undefined } : undefined,
  })
Icon.props = ['name', 'size', 'color']

export default Icon
