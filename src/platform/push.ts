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
  /** `opened`: the member has tapped the message, or it has started the app. Else it came while the app was in front. */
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
  /** A page that holds the app in a frame or web view hands a message over as the window event "pushmessage". */
  onPushMessage: (handler) =>
    addEventListener('pushmessage', (event) => {
      const { opened, ...data } = (event as CustomEvent<PushMessage & { opened?: boolean }>).detail
      handler({ data, opened })
    }),
  /** Shown, too: an app's web view has no voice, and an iPhone's browser none before a tap has used it. */
  speak(text) {
    announce(text)
    if (!window.speechSynthesis) return
    const speech = new SpeechSynthesisUtterance(text)
    speech.lang = 'zh-CN'
    speechSynthesis.speak(speech)
  },
})
