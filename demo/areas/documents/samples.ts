/*
 * Draws placeholder documents as SVG and turns them into PNG on request. Small helpers return SVG
 * fragments, which are combined once at load into a table by file name, so the helpers must stand
 * above the drawings that call them.
 */
import sharp from 'sharp'
import { line } from '../../pictures'

const bars = (x: number, y: number, widths: number[]) =>
  widths
    .map((width, at) => `<rect x="${x}" y="${y + at * 46}" width="${width}" height="16" rx="8" fill="#0002"/>`)
    .join('')
const title = (text: string, x: number, y: number, size: number) =>
  line(text, x, y, size, 'text-anchor="middle" font-weight="700" fill="#444"')

const card = (body: string) => `<rect x="40" y="36" width="520" height="328" rx="24" fill="#e3effb"/>${body}`
const face = card(
  `${bars(84, 92, [130, 190, 160, 220])}${bars(84, 304, [430])}<circle cx="452" cy="138" r="42" fill="#8fa9c4"/><path d="M382 256a70 70 0 0 1 140 0z" fill="#8fa9c4"/>`,
)
const back = card(
  `<circle cx="132" cy="130" r="50" fill="#e0644f"/>${title('居民身份证', 364, 148, 52)}${bars(190, 252, [230, 290])}`,
)
const paper = (name: string) =>
  `<rect x="46" y="32" width="508" height="336" fill="#fffaf0" stroke="#d9b56c" stroke-width="8"/>${title(name, 300, 116, 48)}${bars(96, 168, [300, 250, 280, 190])}<circle cx="464" cy="286" r="46" fill="none" stroke="#e0644f" stroke-width="7"/>`

/**
 * The frame in `card` surrounds the second bar of `back` with a margin of 16: that bar spans x 190
 * to 480 and y 298 to 314. Moving the bars means moving the frame.
 */
const samples: Record<string, string> = {
  card1: face,
  card2: back,
  card: `${back}<rect x="174" y="282" width="322" height="48" rx="8" fill="none" stroke="#e0644f" stroke-width="5"/>${title('按此处的有效期限填写', 300, 230, 30)}`,
  yyzz: paper('营业执照'),
  lisence: paper('经营许可证'),
  'pic_demo@2x': paper('示例图片'),
}

/** Draws the example next to a document's field in a form. "…Li.png" is its large view. */
export function sampleDocument(file: string) {
  // "card1.png" and "card1Li.png" both find `card1`.
  const body = samples[file.replace(/(Li)?\.png$/, '')]
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="400"><path d="M0 0h600v400H0z" fill="#f4f4f5"/>${body}</svg>`
  // Checks for a string because a name such as "constructor" would find an inherited function
  // instead of a drawing.
  return typeof body === 'string' ? sharp(Buffer.from(svg)).png().toBuffer() : undefined
}
