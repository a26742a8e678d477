import type { Component } from 'vue'
import { asyncComponent } from '@/utils/asyncComponent'
import type { Tone } from '@/components/controls/types'

export interface Kind {
  name: 'grid' | 'wheel' | 'scratch' | 'shake' | 'cards'
  /** The board's component. It gets the `cycle`, and its file is loaded only when needed. */
  board: Component
  tone: Tone
  /** Height in rpx. This space is reserved while the board loads. */
  height: number
}

/** The kinds of draws, by `drawType`. */
export const KINDS: Record<number, Kind | undefined> = {
  1: { name: 'grid', tone: 'purple', height: 750, board: asyncComponent(() => import('./boards/GridBoard.vue')) },
  2: { name: 'wheel', tone: 'red', height: 686, board: asyncComponent(() => import('./boards/WheelBoard.vue')) },
  3: {
    name: 'scratch',
    tone: 'orange',
    height: 470,
    board: asyncComponent(() => import('./boards/ScratchBoard.vue')),
  },
  4: { name: 'shake', tone: 'blue', height: 640, board: asyncComponent(() => import('./boards/ShakeBoard.vue')) },
  5: { name: 'cards', tone: 'green', height: 720, board: asyncComponent(() => import('./boards/CardBoard.vue')) },
}
