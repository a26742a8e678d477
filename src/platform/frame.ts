/**
 * Whether the app runs inside a frame, as it does on pages that send data to a bank or return from one. Storage and
 * browser history then belong to the app around it.
 */
export const isFramed = typeof window !== 'undefined' && window.parent !== window

/** Whether another site shows the app in a frame, where it could trick the user into taps (clickjacking). */
export const isCaptured =
  isFramed &&
  (() => {
    try {
      return window.parent.location.origin !== location.origin
    } catch {
      return true
    }
  })()
