export interface Puzzle {
  answer: string
  passed: boolean
}

declare module '../../world' {
  interface World {
    /** Captchas that were given out and not used yet. */
    captchas: Map<string, Puzzle>
  }
}
