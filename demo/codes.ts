import sharp from 'sharp'
import { renderSVG } from 'uqr'
import type { Call } from './core'
import { keepUpload, line, pictureAsPng, pictureBytes } from './pictures'

/** Returns a QR code of the text, as a PNG. */
export const qrCode = (text: string, size = 480) =>
  sharp(Buffer.from(renderSVG(text, { ecc: 'M', border: 4, pixelSize: 8 })))
    .resize(size, size, { kernel: 'nearest' })
    .png()
    .toBuffer()

type Caller = Pick<Call, 'headers'>

/** Returns the full address of a page of the app, on the host that the caller has used. */
export const appLink = ({ headers }: Caller, page: string) => new URL(page, `http://${headers.host}/`).href

export interface PosterContent {
  /** An address below "/img/". */
  picture: string
  title: string
  /** Red text below the title, such as a price. */
  highlight?: string
  /** Target of the QR code: a page with its query, or a full address. */
  link: string
}

const PER_LINE = 10

/** Draws a poster of 600 × 900 as a PNG. A handler may return it as it is, or as base64. */
export async function drawPoster(call: Caller, { picture, title, highlight = '', link }: PosterContent) {
  const signs = [...title]
  if (signs.length > 2 * PER_LINE) signs.splice(2 * PER_LINE - 1, Infinity, '…')
  const words = [
    line(signs.slice(0, PER_LINE).join(''), 32, 668, 30, 'fill="#2d2d2d" font-weight="700"'),
    line(signs.slice(PER_LINE).join(''), 32, 712, 30, 'fill="#2d2d2d" font-weight="700"'),
    line(highlight, 32, 788, Math.min(44, 300 / highlight.length), 'fill="#da1212" font-weight="700"'),
    line('Selvaro · 扫码查看', 32, 856, 22, 'fill="#6f6f6f"'),
  ]
  const sheet = `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="900"><rect width="600" height="900" fill="#fff"/>${words.join('')}</svg>`
  const [photo, code] = await Promise.all([pictureAsPng(picture, 600, 600), qrCode(appLink(call, link), 260)])
  return sharp(Buffer.from(sheet))
    .composite([
      { input: photo, left: 0, top: 0 },
      { input: code, left: 336, top: 620 },
    ])
    .png()
    .toBuffer()
}

/** Draws and stores a poster. Returns all fields that poster calls use. `posterAddress` finds it by `responseId`. */
export async function storePoster(call: Caller, content: PosterContent) {
  const bytes = await drawPoster(call, content)
  const fileUrl = keepUpload({ name: 'poster.png', type: 'image/png', bytes })
  return { fileUrl, responseId: fileUrl.split('/').at(-1)!, imageBase64: bytes.toString('base64') }
}

export function posterAddress(responseId: unknown) {
  const address = `/img/upload/${responseId}`
  return pictureBytes(address) && address
}
