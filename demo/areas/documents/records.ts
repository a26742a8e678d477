declare module '../../world' {
  interface World {
    /** Result of the next recognition: "" normal, "长期" without an end date, "refused", or "unreadable". */
    nextRecognition: string
  }
}

export {}
