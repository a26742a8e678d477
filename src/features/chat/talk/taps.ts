import type { InjectionKey } from 'vue'
import type { Saying } from '../content'
import type { OwnRole, Row } from './conversation'

/** What the rows of a conversation do when tapped. What a side leaves out does nothing. */
export interface Taps {
  ownAvatar(): void
  peerAvatar(): void
  order(row: Row): void
  goods?(row: Row): void
  changeAddress?(row: Row): void
  confirmAddress?(row: Row): void
}

export const ROW_HOST: InjectionKey<{ own: OwnRole; taps: Taps; send(saying: Saying): unknown }> = Symbol('chat')

/** An entry of the panel under the input. One that answers `false` leaves the panel open. */
export interface Tool {
  text: string
  icon: string
  run(): unknown
}
