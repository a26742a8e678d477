import type { InjectionKey } from 'vue'
import type { OutgoingMessage } from '../content'
import type { OwnRole, Row } from './conversation'

/** Actions for taps on the rows of a conversation. Only the member's side has the optional ones. */
export interface Taps {
  ownAvatar(): void
  peerAvatar(): void
  order(row: Row): void
  goods?(row: Row): void
  changeAddress?(row: Row): void
  confirmAddress?(row: Row): void
}

export const ROW_HOST: InjectionKey<{ own: OwnRole; taps: Taps; send(saying: OutgoingMessage): unknown }> =
  Symbol('chat')

/** Entry of the panel under the input. The panel stays open if `run` returns false. */
export interface Tool {
  text: string
  icon: string
  run(): unknown
}
