import { getCurrentScope, onScopeDispose } from 'vue'
import type { BusEvents, ChannelEvents } from './events'

/** `about` is the id of the record that an event concerns, where its listeners hold several. */
type Listener<Data> = (data: Data, about?: number | string) => void
/** An event that carries `void` is sent without data. */
type Carried<Data> = undefined extends Data ? [data?: Data] : [data: Data]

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

class Bus<Events> {
  private listeners = new Map<keyof Events, Set<Listener<never>>>()

  on<Name extends keyof Events>(event: Name, listener: Listener<Events[Name]>) {
    const all = this.listeners.get(event) ?? new Set()
    this.listeners.set(event, all.add(listener))
    return endWithScope(() => void all.delete(listener))
  }

  emit<Name extends keyof Events>(event: Name, ...told: Carried<Events[Name]> | Parameters<Listener<Events[Name]>>) {
    const [data, ...about] = told
    const all = this.listeners.get(event)
    all?.forEach((listener) => hear(() => listener(data as never, ...about)))
    return !!all?.size
  }
}

/** One end of the talk between an opened page and its opener; what arrives before anybody listens is kept. */
export class Channel {
  private bus = new Bus<ChannelEvents>()
  private early: [string, unknown][] = []
  private other!: Channel

  static pair(): [Channel, Channel] {
    const [a, b] = [new Channel(), new Channel()]
    a.other = b
    b.other = a
    return [a, b]
  }

  emit<Name extends keyof ChannelEvents>(event: Name, ...data: Carried<ChannelEvents[Name]>) {
    if (!this.other.bus.emit(event, ...data)) this.other.early.push([event, data[0]])
  }

  on<Name extends keyof ChannelEvents>(event: Name, listener: Listener<ChannelEvents[Name]>) {
    const end = this.bus.on(event, listener)
    const held = this.early.filter(([name]) => name === event)
    this.early = this.early.filter(([name]) => name !== event)
    held.forEach(([, data]) => listener(data as ChannelEvents[Name]))
    return end
  }
}

/** Messages between pages that do not know one another. */
export const bus = new Bus<BusEvents>()
