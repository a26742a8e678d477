export interface Puzzle {
  answer: string
  passed: boolean
}

declare module '../../world' {
  interface World {
    /** Captchas by id. A puzzle is deleted after its use, a picture code is not. */
    captchas: Map<string, Puzzle>
  }
}
