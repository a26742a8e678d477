/*
 * Draws the placeholder pictures behind the regional pages as SVG, so that no image files are
 * needed. Each path in the exported table gets its own handler, which differs from the others in
 * lightness alone.
 */
import type { Area } from '../../area'

type Serve = NonNullable<Area['serves']>[string]

const HUES = [150, 20, 205, 35, 265, 175, 350, 95, 225, 10, 300]

/** Serves a picture of hills. Its colour depends on the numbers in the requested file name. */
const hills =
  (lightness: number): Serve =>
  (_, request, response) => {
    const figures = request.url!.replace('@2x', '').match(/\d+/g) ?? []
    // Folds the numbers from left to right in base 3: 1 and 2 give 1 * 3 + 2 = 5, so hue 175.
    // Without numbers the sum is 0, hue 150.
    const hue = HUES[figures.reduce((sum, figure) => sum * 3 + Number(figure), 0) % HUES.length]
    const tone = (step: number) => `hsl(${hue} 48% ${lightness + step}%)`
    response.writeHead(200, { 'content-type': 'image/svg+xml', 'cache-control': 'max-age=3600' })
    response.end(
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 100" width="300" height="100"><path d="M0 0h300v100H0z" fill="${tone(4)}"/><circle cx="232" cy="36" r="14" fill="${tone(18)}"/><path d="M0 74q50-40 110-8t110-12 80 4v42H0z" fill="${tone(-2)}"/><path d="M0 92q70-30 150-10t150-12v30H0z" fill="${tone(-8)}"/></svg>`,
    )
  }

export const grounds = {
  'img/active/img_sekuai_small/': hills(40),
  'img/active/img_cunxu_small/': hills(40),
  'img/active/area/': hills(40),
  'img/cloud/area_bg': hills(40),
  'img/seller_headlines/bg': hills(84),
}
