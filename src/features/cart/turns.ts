/** Sending takes a slow phone half a frame; what the buyer has tapped shows first. */
const shown = () => new Promise((resolve) => setTimeout(resolve))

/** Lets changes of the cart go out one after another. */
export function newTurns() {
  let last: Promise<unknown> = Promise.resolve()
  return {
    take<T>(run: () => Promise<T>): Promise<T> {
      const own = last.then(shown).then(run)
      last = own.catch(() => {})
      return own
    },
    /** Until no change is under way or waiting. */
    async idle() {
      let seen
      while (seen !== last) await (seen = last)
    },
  }
}

export type Turns = ReturnType<typeof newTurns>
