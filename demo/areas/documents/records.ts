declare module '../../world' {
  interface World {
    /** How the next document is read: "" as usual, "长期" without an end, or "refused". */
    nextRecognition: string
  }
}

export {}
