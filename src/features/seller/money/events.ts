export {}

declare module '@/platform/page/events' {
  interface HandedBack {
    /** A bill was confirmed. */
    toReload: 1
  }

  interface Exposed {
    /** A settlement account was saved on the page above. */
    reloadAccounts(): unknown
  }
}
