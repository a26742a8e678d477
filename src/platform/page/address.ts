import type { RoutePath } from '@/config/pages'

export type Query = Record<string, string | undefined>
/** Address as a string, such as "/pages/search/search?keyword=茶", or as a record. Query values are not encoded. */
export type Address = RoutePath | `${RoutePath}?${string}` | { path: RoutePath; query?: Record<string, unknown> }
type AnyAddress = string | { path: string; query?: Record<string, unknown> }

/** Accepts an address from the backend, a link or storage. A move to an unknown address returns null. */
export const givenAddress = (address: AnyAddress) => address as Address

export interface Place {
  path: RoutePath
  query: Query
}

export function parseAddress(address: AnyAddress): Place {
  if (typeof address !== 'string') {
    const query: Query = {}
    for (const [key, value] of Object.entries(address.query ?? {})) {
      if (value !== undefined && value !== null) query[key] = String(value)
    }
    return { path: withSlash(address.path), query }
  }
  const mark = address.indexOf('?')
  if (mark < 0) return { path: withSlash(address), query: {} }
  return { path: withSlash(address.slice(0, mark)), query: parseQuery(address.slice(mark + 1)) }
}

export function parseQuery(text: string): Query {
  const query: Query = {}
  for (const pair of text.split('&')) {
    if (!pair) continue
    const end = pair.indexOf('=')
    const key = end < 0 ? pair : pair.slice(0, end)
    if (!(key in query)) query[key] = end < 0 ? '' : pair.slice(end + 1)
  }
  return query
}

export function formatAddress({ path, query }: { path: string; query: Query }): string {
  const text = Object.entries(query)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')
  return text ? `${path}?${text}` : path
}

/** Returns the query with encoded values, for the browser's address bar. */
export const encodeQuery = (query: Query) =>
  Object.entries(query)
    .map((pair) => pair.map((text = '') => encodeURIComponent(text)).join('='))
    .join('&')

/** Appends query keys to an address. Their values are not encoded. */
export const withKeys = (address: string, keys: object) =>
  Object.entries(keys).reduce((all, [key, value]) => `${all}${all.includes('?') ? '&' : '?'}${key}=${value}`, address)

/** Decodes a URI component. A string with a stray "%" stays as it is. */
export function safeDecode(text = ''): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

const withSlash = (path: string) => (path.startsWith('/') ? path : `/${path}`) as RoutePath
