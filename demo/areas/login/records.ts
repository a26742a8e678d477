export interface Puzzle {
  answer: string
  passed: boolean
}

declare module '../../world' {
  interface World {
    /** Given out and not yet used. */
    captchas: Map<string, Puzzle>
  }
}
