/** Lets the screen show the tapped change before its request is sent, because sending briefly blocks a slow phone. */
const shown = () => new Promise((resolve) => setTimeout(resolve))

/** Creates a queue that runs changes of the cart one after another. */
export function newTurns() {
  let last: Promise<unknown> = Promise.resolve()
  return {
    take<T>(run: () => Promise<T>): Promise<T> {
      const own = last.then(shown).then(run)
      last = own.catch(() => {})
      return own
    },
    /** Waits until no change is running or queued. */
    async idle() {
      let seen
      while (seen !== last) await (seen = last)
    },
  }
}

export type Turns = ReturnType<typeof newTurns>
