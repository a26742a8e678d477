import type { Component } from 'vue'
import { comesLater } from '@/utils/comesLater'
import type { Tone } from '@/components/controls/types'

export interface Kind {
  name: 'grid' | 'wheel' | 'scratch' | 'shake' | 'cards'
  /** Takes the `cycle`, and is fetched only for a draw of its kind. */
  board: Component
  tone: Tone
  /** In rpx: the room that is kept while the board loads. */
  height: number
}

/** By `drawType`. */
export const KINDS: Record<number, Kind | undefined> = {
  1: { name: 'grid', tone: 'purple', height: 750, board: comesLater(() => import('./boards/GridBoard.vue')) },
  2: { name: 'wheel', tone: 'red', height: 686, board: comesLater(() => import('./boards/WheelBoard.vue')) },
  3: {
    name: 'scratch',
    tone: 'orange',
    height: 470,
    board: comesLater(() => import('./boards/ScratchBoard.vue')),
  },
  4: { name: 'shake', tone: 'blue', height: 640, board: comesLater(() => import('./boards/ShakeBoard.vue')) },
  5: { name: 'cards', tone: 'green', height: 720, board: comesLater(() => import('./boards/CardBoard.vue')) },
}
