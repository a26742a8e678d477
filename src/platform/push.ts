import { service } from './shell'
import { storage } from './storage'
import { announce } from './ui'

export interface PushMessage {
  content?: string
  vendorId?: number | string
  payload?: { event?: string; type?: string; data?: Record<string, string | number | undefined> }
}

interface Push {
  clientId(): Promise<string>
  /** `opened`: the user has tapped the message. Otherwise it arrived while the app was in front. */
  onPushMessage(handler: (message: { data: PushMessage; opened?: boolean }) => void): void
  speak(text: string): void
}

export const { clientId, onPushMessage, speak } = service<Push>('push', {
  async clientId() {
    const known = storage.get<string>('pushClientId')
    if (known) return known
    const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
      byte.toString(16).padStart(2, '0'),
    ).join('')
    storage.set('pushClientId', id)
    return id
  },
  /** The page or app around this one passes a message as the window event "pushmessage". */
  onPushMessage: (handler) =>
    addEventListener('pushmessage', (event) => {
      const { opened, ...data } = (event as CustomEvent<PushMessage & { opened?: boolean }>).detail
      handler({ data, opened })
    }),
  /** Speaks the text. Also shows it, because web views cannot speak, and iPhone browsers may refuse to before a tap. */
  speak(text) {
    announce(text)
    if (!window.speechSynthesis) return
    const speech = new SpeechSynthesisUtterance(text)
    speech.lang = 'zh-CN'
    speechSynthesis.speak(speech)
  },
})
