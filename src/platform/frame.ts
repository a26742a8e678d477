/**
 * This copy of the app runs inside a web view, as the banks' posting and return pages do. Storage and browser
 * history belong to the app around it.
 */
export const isFramed = typeof window !== 'undefined' && window.parent !== window
