export {}

declare module '../../world' {
  interface World {
    /** The codes that computers show, with the id of the member who granted each; 0 until then. */
    pcLogins: Map<string, number>
  }
}
