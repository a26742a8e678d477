export {}

declare module '../../world' {
  interface World {
    /** Login codes shown by computers, each with the id of the member who confirmed it; 0 until then. */
    pcLogins: Map<string, number>
  }
}
