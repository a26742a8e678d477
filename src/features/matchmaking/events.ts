/**
 * Types one page bus event that carries no payload; the empty export makes this a module, so the
 * declaration extends `BusEvents`.
 */
export {}

declare module '@/platform/page/events' {
  interface BusEvents {
    'ly:workbench-refresh': void
  }
}
