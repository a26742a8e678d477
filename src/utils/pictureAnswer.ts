import { Refusal } from './request'

/** How the Base64 of each picture format begins. */
const KINDS = { png: 'iVBORw0KGgo', jpeg: '/9j/', gif: 'R0lGOD', webp: 'UklGR' }

function inlined(base64: string) {
  const kind = Object.entries(KINDS).find(([, start]) => base64.startsWith(start))?.[0]
  return kind && `data:image/${kind};base64,${base64.replace(/\s/g, '')}`
}

function base64Of(bytes: Uint8Array) {
  let text = ''
  for (let at = 0; at < bytes.length; at += 8192) text += String.fromCharCode(...bytes.subarray(at, at + 8192))
  return btoa(text)
}

function answerIn(bytes: Uint8Array) {
  try {
    return JSON.parse(new TextDecoder().decode(bytes))
  } catch {
    return undefined
  }
}

/**
 * Returns an address that shows the picture of a response, which may be bytes, Base64 or an address. Throws a `Refusal`
 * for anything else, with the backend's text if there is one.
 */
export async function pictureOf(coming: unknown): Promise<string> {
  const given = await coming
  if (typeof given === 'string') {
    const picture = inlined(given.trim()) ?? (/^(https?:\/\/|data:image\/|\/)/i.test(given) && given)
    if (picture) return picture
    throw new Refusal(undefined)
  }
  const bytes = new Uint8Array(given as ArrayBuffer)
  const picture = inlined(base64Of(bytes))
  if (picture) return picture
  throw new Refusal((bytes.length ? answerIn(bytes) : given) ?? undefined)
}
