/** Returns a random whole number from `from` up to `to - 1`. */
export const randomInt = (from: number, to: number) => Math.floor(Math.random() * (to - from) + from)

export const randomColor = (from: number, to: number) => `rgb(${[0, 0, 0].map(() => randomInt(from, to))})`

interface Captcha {
  ground: string
  baseline: CanvasTextBaseline
  /** Each character is tilted around `x` and `y` and drawn `indent` px to the right of that point. */
  signs: { text: string; size: number; x: number; y: number; indent: number }[]
  /** Range of the lines' random colour values (0 to 255). */
  lines: [from: number, to: number]
  dots: number
}

const LINES = 4

/** Draws tilted characters, then random lines and dots over them. */
export function drawCaptcha(canvas: HTMLCanvasElement, { ground, baseline, signs, lines, dots }: Captcha) {
  const pen = canvas.getContext('2d')
  if (!pen) return
  const point = () => [randomInt(0, canvas.width), randomInt(0, canvas.height)] as const

  pen.textBaseline = baseline
  pen.fillStyle = ground
  pen.fillRect(0, 0, canvas.width, canvas.height)

  for (const { text, size, x, y, indent } of signs) {
    pen.save()
    pen.fillStyle = randomColor(50, 160)
    pen.font = `${size}px SimHei`
    pen.translate(x, y)
    pen.rotate((randomInt(-30, 30) * Math.PI) / 180)
    pen.fillText(text, indent, 0)
    pen.restore()
  }
  for (let line = 0; line < LINES; line++) {
    pen.strokeStyle = randomColor(...lines)
    pen.beginPath()
    pen.moveTo(...point())
    pen.lineTo(...point())
    pen.stroke()
  }
  for (let dot = 0; dot < dots; dot++) {
    pen.fillStyle = randomColor(0, 255)
    pen.beginPath()
    pen.arc(...point(), 1, 0, 2 * Math.PI)
    pen.fill()
  }
}
