/**
 * This copy of the app runs inside a web view, as the banks' posting and return pages do. Storage and browser
 * history belong to the app around it.
 */
export const isFramed = typeof window !== 'undefined' && window.parent !== window

/** Another site shows the app in a frame, where it could steer the member's taps. */
export const isCaptured =
  isFramed &&
  (() => {
    try {
      return window.parent.location.origin !== location.origin
    } catch {
      return true
    }
  })()
