/**
 * Types for the browser lookups; callers must handle undefined, when none is found.
 */
export function findChromium(): string | undefined
export function findLightChromium(): string | undefined
