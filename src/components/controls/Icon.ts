import { h, type FunctionalComponent } from 'vue'

interface IconProps {
  name: string
  /** A number is in px. */
  size?: number | string
  color?: string
}

const length = (size: IconProps['size']) => (Number(size) ? `${size}px` : String(size))

/** Used for `<van-icon>` (see `vite.config.ts`). Vant's own icon renders twenty times slower, and pages show dozens. */
const Icon: FunctionalComponent<IconProps> = ({ name, size, color }) =>
  h('i', {
    class: `van-icon van-icon-${name}`,
    style: size || color ? { color, fontSize: size ? length(size) : undefined } : undefined,
  })
Icon.props = ['name', 'size', 'color']

export default Icon
