type Picture = HTMLImageElement | HTMLVideoElement

interface Detector {
  detect(picture: Picture): Promise<{ rawValue: string }[]>
}

/** In pixels. Larger pictures are shrunk for the library: they take longer and are read no better. */
const LONGEST_SIDE = 960

const { BarcodeDetector } = window as { BarcodeDetector?: new () => Detector }
let detector = BarcodeDetector && new BarcodeDetector()
let canvas: HTMLCanvasElement | undefined

async function readByScript(picture: Picture) {
  const { default: jsQR } = await import('jsqr')
  const size = 'videoWidth' in picture ? [picture.videoWidth, picture.videoHeight] : [picture.width, picture.height]
  const [width, height] = size.map((side) => Math.round(side * Math.min(1, LONGEST_SIDE / Math.max(...size))))
  canvas = Object.assign(canvas ?? document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  // A code with a transparent background would otherwise be black on black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, width, height)
  context.drawImage(picture, 0, 0, width, height)
  return jsQR(context.getImageData(0, 0, width, height).data, width, height)?.data
}

/** Returns the text of a code in a picture, if any. Uses a library if the browser's detector is missing or fails. */
export async function readCode(picture: Picture) {
  try {
    if (detector) return (await detector.detect(picture))[0]?.rawValue
  } catch {
    detector = undefined
  }
  return readByScript(picture)
}
