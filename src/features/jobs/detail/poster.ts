/*
 * Paints a job onto a canvas from back to front: background, red header, a white card with pay and
 * facts, and a second card with the QR code of the link. Text is measured with the same pen that
 * draws it, so long names wrap and long values are cut to the card's width.
 */
import type { Job } from '@/api/workcore/records'
import { price, typeText, workTime } from '../shared/texts'
import { encodeQrCode } from './qrCode'
import { areaOf, datesOf } from './share'

// Own colours: the poster leaves the app as a picture, so it does not follow the app's CSS variables.
const [RED, INK, GREY, WHITE] = ['#e8382f', '#111827', '#6b7280', '#fff']
/**
 * Positions below use a 750 by 1200 grid; the bitmap is 1500 by 2400 pixels.
 */
const [WIDTH, HEIGHT, SCALE] = [750, 1200, 2]

type Fits = (text: string) => boolean

/**
 * Breaks between characters, not words, as Chinese has no spaces. The test of `line` lets a first
 * character stand even if it is too wide, so no empty line comes before it.
 */
function wrapped(text: string, fits: Fits) {
  const lines = ['']
  for (const character of text) {
    const line = lines.at(-1)!
    if (line && !fits(line + character)) lines.push(character)
    else lines[lines.length - 1] += character
  }
  return lines
}

/**
 * Drops characters from the end until the rest fits together with the ellipsis, but keeps at least
 * one.
 */
function shortened(text: string, fits: Fits) {
  if (fits(text)) return text
  const kept = [...text]
  while (kept.length > 1 && !fits(`${kept.join('')}…`)) kept.pop()
  return `${kept.join('')}…`
}

/** Draws the share poster of a job. Returns it as a PNG data URL. */
export function drawPoster(job: Job, link: string) {
  const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH * SCALE, height: HEIGHT * SCALE })
  const pen = canvas.getContext('2d')!
  pen.scale(SCALE, SCALE)

  const within =
    (width: number, size: number): Fits =>
    (text) => {
      // `measureText` uses the pen's current font, so the size must be set first.
      pen.font = `${size}px sans-serif`
      return pen.measureText(text).width <= width
    }
  function write(text: string, x: number, y: number, size: number, colour: string, align: CanvasTextAlign = 'left') {
    Object.assign(pen, { font: `${size}px sans-serif`, fillStyle: colour, textAlign: align })
    pen.fillText(text, x, y)
  }
  function box(x: number, y: number, width: number, height: number, colour: string) {
    pen.fillStyle = colour
    pen.fillRect(x, y, width, height)
  }
  function card(top: number, height: number) {
    const [left, right, bottom, radius] = [40, 710, top + height, 24]
    // Without a new path, `fill` would also paint the header's circle or the earlier card white.
    pen.beginPath()
    pen.moveTo(left + radius, top)
    pen.arcTo(right, top, right, bottom, radius)
    pen.arcTo(right, bottom, left, bottom, radius)
    pen.arcTo(left, bottom, left, top, radius)
    pen.arcTo(left, top, right, top, radius)
    pen.fillStyle = WHITE
    pen.fill()
  }

  box(0, 0, WIDTH, HEIGHT, '#f5f6f8')
  box(0, 0, WIDTH, 300, RED)
  pen.arc(710, 40, 170, 0, 2 * Math.PI)
  pen.fillStyle = '#ffffff1a'
  pen.fill()
  write('招工单', 48, 82, 28, '#ffe1dc')
  wrapped(job.jobName || '招工信息', within(630, 46))
    .slice(0, 2)
    .forEach((line, at) => write(line, 48, 158 + at * 66, 46, WHITE))

  card(250, 470)
  write('工价', 76, 318, 26, GREY)
  write(price(job.unitPrice) + (job.priceUnit ?? ''), 76, 398, 66, RED)
  write(typeText(job), 674, 320, 26, GREY, 'right')
  // At double scale, 439.5 becomes pixel row 879, so the line covers two full rows and stays
  // sharp.
  box(76, 439.5, 598, 1, '#e5e7eb')
  const rows = {
    用工地点: areaOf(job),
    用工日期: datesOf(job, '~'),
    用工人数: `${job.headcount || 1} 人`,
    用工时段: workTime(job),
  }
  Object.entries(rows).forEach(([label, value], at) => {
    write(label, 76, 490 + at * 58, 26, GREY)
    write(shortened(value || '—', within(430, 28)), 244, 490 + at * 58, 28, INK)
  })

  card(750, 340)
  const { size, modules } = encodeQrCode(link)
  // The 8 adds a light margin of four modules on both sides, which scanners need. Whole dots avoid
  // blurred seams: with size 29, 240 / 37 gives 6, so `side` is 222 and the code starts at 85
  // across and 809 down.
  const dot = Math.floor(240 / (size + 8))
  const side = dot * (size + 8)
  const [left, top] = [76 + Math.floor((240 - side) / 2), 750 + Math.floor((340 - side) / 2)]
  modules.forEach((line, row) =>
    line.forEach((dark, column) => dark && box(left + (column + 4) * dot, top + (row + 4) * dot, dot, dot, INK)),
  )
  const column = left + side + 36
  write('长按识别二维码', column, 880, 34, INK)
  for (const [at, line] of ['查看完整招工信息', '直接联系顾户报名'].entries())
    write(shortened(line, within(674 - column, 26)), column, 936 + at * 44, 26, GREY)
  write('Kestrow招聘 · 真实施工信息', 375, 1154, 24, GREY, 'center')
  return canvas.toDataURL('image/png')
}
