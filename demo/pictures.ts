import { readFileSync } from 'node:fs'
import type { ServerResponse } from 'node:http'
import { join } from 'node:path'
import sharp from 'sharp'
import { escaped } from './core'
import { clips, films } from './clips'
import type { UploadedFile } from './core'
import { emoji } from './emoji'
import { sendRanged } from './ranges'

/*
 * Pictures of the market, drawn on request:
 *   goods/NAME-VIEW-TINT.svg   photo of goods; views: single, trio, board
 *   icon/NAME.svg              category
 *   logo/NAME-TINT.svg         shop
 *   avatar/NAME-TINT.svg       member
 *   banner/NAME-TINT.svg       wide, with the texts ?text= and ?small=
 *   slide/NAME-TINT.svg        higher banner, for a carousel
 *   cover/NAME-TINT.svg        cover, such as of a gift or a live room
 *   poster/NAME-TINT.svg       full screen, with ?text= and ?small=
 *   clip/NAME.mp4              videos of clips.ts
 *   upload/ID                  files that the app has uploaded
 * NAME is a name in emoji.ts. View and tint can be left out.
 */

const folder = join(process.cwd(), 'node_modules/@lobehub/fluent-emoji-3d/assets')

/** Background colours (light and dark end), and the colour of text on them. */
const tints: Record<string, [light: string, deep: string, ink: string]> = {
  cream: ['#fffaf0', '#fbe6bd', '#7a4b12'],
  mint: ['#f3fbf4', '#c6e8cf', '#1f5b3a'],
  peach: ['#fff6f1', '#ffd3bd', '#8a3a1c'],
  sky: ['#f3f9ff', '#c5dff6', '#1c4c78'],
  sand: ['#fbf7f0', '#e6d6bb', '#5f4724'],
  rose: ['#fff4f6', '#fbcdd6', '#8c2440'],
  red: ['#ff7a6b', '#f03a2e', '#ffffff'],
  green: ['#8fd08d', '#4a9d5b', '#ffffff'],
  yellow: ['#ffe08a', '#f5b935', '#6b4300'],
  blue: ['#9ccbf5', '#4b8fd0', '#ffffff'],
  pink: ['#ffc2d3', '#f47f9f', '#ffffff'],
}
/** Colour filters for a brown mushroom and a jar of honey: the emoji package has only a red one and an empty one. */
const brown =
  '<feColorMatrix type="hueRotate" values="32"/><feColorMatrix type="saturate" values=".55"/><feComponentTransfer><feFuncR type="linear" slope=".82"/><feFuncG type="linear" slope=".8"/><feFuncB type="linear" slope=".72"/></feComponentTransfer>'
const amber = '<feColorMatrix values="1 0 0 0 0 0 .74 0 0 0 0 0 .2 0 0 0 0 0 1 0"/>'
const recoloured: Record<string, string> = { mushroom: brown, 'brown-mushroom': brown, jar: amber }

const views = ['single', 'trio', 'board']

const data = new Map<string, string>()
/** Returns the picture as a data URL. */
export function emojiAddress(name: string) {
  const file = emoji.get(name)
  if (!file) throw new Error(`no picture ${name}`)
  if (!data.has(name)) data.set(name, `data:image/webp;base64,${readFileSync(join(folder, file)).toString('base64')}`)
  return data.get(name)!
}

/** Reads a file name: "red-apple-trio-mint" has the name red-apple, the view trio and the tint mint. */
function read(text: string) {
  const words = text.split('-')
  const cut = (from: { includes: (word: string) => boolean }, otherwise: string) =>
    !emoji.has(words.join('-')) && from.includes(words.at(-1)!) ? words.pop()! : otherwise
  const tint = cut(Object.keys(tints), 'cream')
  const view = cut(views, 'single')
  const name = words.join('-')
  return emoji.has(name) ? { name, view, tint: tints[tint] } : undefined
}

type Wanted = NonNullable<ReturnType<typeof read>>

const put = (x: number, y: number, size: number, turn = 0) =>
  `<use href="#e" transform="translate(${x} ${y}) rotate(${turn}) scale(${size / 400})"/>`
const shadow = (x: number, y: number, width: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${width / 2}" ry="${width / 11}" fill="url(#s)"/>`

function frame(
  { name, tint: [light, deep] }: Wanted,
  width: number,
  height: number,
  body: string,
  shape = `<rect width="${width}" height="${height}" fill="url(#b)"/>`,
) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"><defs>
<radialGradient id="b" cx=".42" cy=".3" r=".95"><stop offset="0" stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></radialGradient>
<radialGradient id="s"><stop offset="0" stop-color="#3a2a18" stop-opacity=".34"/><stop offset="1" stop-color="#3a2a18" stop-opacity="0"/></radialGradient>
<linearGradient id="w" x2="0" y2="1"><stop offset="0" stop-color="#e2b27c"/><stop offset="1" stop-color="#c08a52"/></linearGradient>
<filter id="f" color-interpolation-filters="sRGB">${recoloured[name] ?? ''}</filter>
<image id="e" x="-200" y="-200" width="400" height="400" href="${emojiAddress(name)}"${recoloured[name] ? ' filter="url(#f)"' : ''}/></defs>${shape}${body}</svg>`
}

/** The table below the goods in a photo. */
const table = '<path d="M0 430h600v170H0z" fill="#fff" opacity=".42"/>'
const goodsViews: Record<string, string> = {
  single: table + shadow(300, 486, 380) + put(300, 300, 390),
  trio:
    table +
    shadow(180, 410, 210) +
    shadow(432, 412, 210) +
    put(180, 290, 230, -10) +
    put(430, 288, 236, 9) +
    shadow(306, 508, 300) +
    put(304, 370, 310, -2),
  board: `${table}${shadow(300, 505, 560)}<rect x="62" y="396" width="476" height="92" rx="34" fill="url(#w)"/><path d="M100 424h300M150 446h350M118 466h220" stroke="#a8733f" stroke-width="3" stroke-linecap="round" opacity=".45"/>${shadow(300, 428, 330)}${put(300, 268, 330, 4)}`,
}

const FONT = 'font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif"'
export const line = (text: string | null, x: number, y: number, size: number, more: string) =>
  text ? `<text x="${x}" y="${y}" font-size="${size}" ${FONT} ${more}>${escaped(text)}</text>` : ''

const broad = (height: number) => (wanted: Wanted, query: URLSearchParams) => {
  const ink = `fill="${wanted.tint[2]}"`
  const title = query.get('text') ?? ''
  const size = Math.min(50, 410 / title.length)
  const text = line(title, 44, query.has('small') ? 142 : 166, size, `${ink} font-weight="700"`)
  const circle = '<circle cx="580" cy="150" r="190" fill="#fff" opacity=".38"/>'
  const things = shadow(584, 250, 230) + put(690, 84, 84, 16) + put(580, 148, 220)
  const all = circle + things + text + line(query.get('small'), 46, 194, 26, `${ink} opacity=".8"`)
  return frame(wanted, 750, height, `<g transform="translate(0 ${(height - 300) / 2})">${all}</g>`)
}

const kinds: Record<string, (wanted: Wanted, query: URLSearchParams) => string> = {
  goods: (wanted) => frame(wanted, 600, 600, goodsViews[wanted.view]),
  icon: (wanted) => frame(wanted, 160, 160, put(80, 80, 128), ''),
  logo: (wanted) => frame(wanted, 200, 200, put(100, 100, 132)),
  avatar: (wanted) => frame(wanted, 200, 200, put(100, 108, 156)),
  cover: (wanted) => frame(wanted, 600, 360, put(96, 300, 130, -14) + put(508, 70, 110, 12) + put(300, 180, 210)),
  banner: broad(300),
  slide: broad(380),
  poster: (wanted, query) => {
    const ink = `fill="${wanted.tint[2]}" text-anchor="middle"`
    const text =
      line(query.get('text'), 375, 980, 60, `${ink} font-weight="700"`) +
      line(query.get('small'), 375, 1048, 28, `${ink} opacity=".78"`)
    const things = shadow(375, 800, 420) + put(150, 380, 120, -16) + put(612, 330, 140, 14) + put(375, 590, 430)
    return frame(wanted, 750, 1334, `<circle cx="375" cy="590" r="300" fill="#fff" opacity=".45"/>${things}${text}`)
  },
}

const drawn = new Map<string, string>()
const uploads = new Map<string, UploadedFile>()

/** Stores an uploaded file and returns its address. Deletes the oldest file if there are more than 300. */
export function keepUpload(file: UploadedFile) {
  const ending = /\.\w{1,5}$/.exec(file.name)?.[0] ?? ''
  const id = `${Date.now().toString(36)}${uploads.size}${ending}`
  uploads.set(id, file)
  if (uploads.size > 300) uploads.delete(uploads.keys().next().value!)
  return `/img/upload/${id}`
}

function drawing(path: string, query: URLSearchParams) {
  const [kind, file = ''] = path.split('/')
  const key = `${path}?${query}`
  const wanted = file.endsWith('.svg') ? read(file.slice(0, -4)) : undefined
  if (wanted && Object.hasOwn(kinds, kind) && !drawn.has(key)) drawn.set(key, kinds[kind](wanted, query))
  return drawn.get(key)
}

/** Returns the drawing or uploaded file at an address below "/img/". */
export function pictureBytes(address: string) {
  const [, path = '', query] = /\/img\/([^?]+)\??(.*)/.exec(address) ?? []
  if (path.startsWith('upload/')) return uploads.get(path.slice('upload/'.length))?.bytes
  const svg = drawing(path, new URLSearchParams(query))
  return svg ? Buffer.from(svg) : undefined
}

/** Returns a drawn or uploaded picture as a PNG of the given size. An unknown address gives a basket. */
export async function pictureAsPng(address: string, width: number, height: number) {
  let bytes = pictureBytes(address) ?? pictureBytes('/img/goods/basket.svg')!
  const [, webp] = (address.includes('/upload/') ? null : /image\/webp;base64,([^"]+)/.exec(String(bytes))) ?? []
  if (webp) {
    // The SVG renderer does not read WebP.
    const png = await sharp(Buffer.from(webp, 'base64')).png().toBuffer()
    bytes = Buffer.from(String(bytes).replace(`webp;base64,${webp}`, `png;base64,${png.toString('base64')}`))
  }
  return sharp(bytes).resize(width, height).png().toBuffer()
}

/** Pictures that the app requests by fixed names. */
const fixed = new Map<string, () => Promise<Buffer>>([
  ['logo/120.png', () => sharp('public/icons/192.png').resize(120).toBuffer()],
  ['haowu2.png', () => pictureAsPng('/img/banner/basket-peach.svg?text=好物推荐', 750, 300)],
  ['gift/new_bg_1.jpg', () => pictureAsPng('/img/banner/basket-peach.svg?text=乡味礼盒', 750, 300)],
  ['goods_detail/poster.png', () => pictureAsPng('/img/logo/megaphone-peach.svg', 120, 120)],
])

export async function picture(path: string, query: URLSearchParams, response: ServerResponse) {
  const send = (type: string, body: Buffer) =>
    sendRanged(
      response,
      { 'content-type': type, 'cache-control': 'public, max-age=604800', 'x-content-type-options': 'nosniff' },
      body,
    )

  const [kind, file = ''] = path.split('/')
  const upload = kind === 'upload' && uploads.get(file)
  if (upload)
    return void send(
      /^(image|video|audio)\//.test(upload.type) ? upload.type : 'application/octet-stream',
      upload.bytes,
    )

  if (Object.values({ ...clips, ...films }).some(({ url }) => url === `/img/${path}`))
    return send('video/mp4', readFileSync(join('demo/clips', file)))
  if (fixed.has(path)) return send('image/png', await fixed.get(path)!())

  const svg = drawing(path, query)
  if (!svg) return void response.writeHead(404, { 'cache-control': 'no-store' }).end()
  send('image/svg+xml; charset=utf-8', Buffer.from(svg))
}
