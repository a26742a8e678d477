import { getCurrentScope, onScopeDispose } from 'vue'
import type { BusEvents, ChannelEvents } from './events'

/** `about`: id of the record that the event is about, for listeners that handle several records. */
type Listener<Data> = (data: Data, about?: number | string) => void
/** Events with `void` as data are sent without an argument. */
type Carried<Data> = undefined extends Data ? [data?: Data] : [data: Data]

/** Ends a subscription together with the component that made it. */
export function endWithScope(end: () => void) {
  if (getCurrentScope()) onScopeDispose(end)
  return end
}

/** Calls a listener and reports its error, so that other listeners and the app continue. */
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

/** One end of the connection between a page and its opener. Stores events until a listener is added. */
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

/** Events between pages that have no direct connection. */
export const bus = new Bus<BusEvents>()
