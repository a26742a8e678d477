import { getCurrentScope, onScopeDispose } from 'vue'

type Listener = (data: any) => void

/** Ends a subscription together with the component that made it. */
export function endWithScope(end: () => void) {
  if (getCurrentScope()) onScopeDispose(end)
  return end
}

/** A listener that fails keeps neither the others from hearing nor the app from going on. */
export function hear<T>(listener: () => T): T | undefined {
  try {
    return listener()
  } catch (error) {
    reportError(error)
  }
}

export class Bus {
  private listeners = new Map<string, Set<Listener>>()

  on(event: string, listener: Listener) {
    const all = this.listeners.get(event) ?? new Set()
    this.listeners.set(event, all.add(listener))
    return endWithScope(() => void all.delete(listener))
  }

  emit(event: string, data?: unknown) {
    const all = this.listeners.get(event)
    all?.forEach((listener) => hear(() => listener(data)))
    return !!all?.size
  }
}

/** One end of the talk between an opened page and its opener; what arrives before anybody listens is kept. */
export class Channel {
  private bus = new Bus()
  private early: [string, unknown][] = []
  private other!: Channel

  static pair(): [Channel, Channel] {
    const [a, b] = [new Channel(), new Channel()]
    a.other = b
    b.other = a
    return [a, b]
  }

  emit(event: string, data?: unknown) {
    if (!this.other.bus.emit(event, data)) this.other.early.push([event, data])
  }

  on(event: string, listener: Listener) {
    const end = this.bus.on(event, listener)
    const held = this.early.filter(([name]) => name === event)
    this.early = this.early.filter(([name]) => name !== event)
    held.forEach(([, data]) => listener(data))
    return end
  }
}

/** Messages between pages that do not know one another. */
export const bus = new Bus()
