/*
 * Serves the poster images of the shops' QR codes, drawn anew for each request from the code, its
 * shop's name and logo, and a link to the shop's page.
 */
import type { Area } from '../../../area'
import { drawPoster } from '../../../codes'
import { storeOf } from '../../goods/find'

export const POSTERS = 'img/shop-code/'

/** Draws the poster of a shop's QR code when it is requested. */
export const servePoster: NonNullable<Area['serves']>[string] = async (call, request, response) => {
  // Reads the leading digits of the last path part, so 1.png gives 1. Without digits the result is
  // NaN, which matches no code and ends in the 404.
  const id = parseInt(request.url!.split('/').at(-1)!)
  const code = call.world.shopCodes.find(({ qrCodeId }) => qrCodeId === id)
  const store = code && storeOf(call.world, code.storeId)
  if (!store) return response.writeHead(404).end()
  // The drawing is awaited before the header is written, so a failure does not leave a half-sent
  // success.
  const png = await drawPoster(call, {
    picture: store.storeLogo,
    title: store.storeName,
    highlight: code.codeName,
    link: `/standard/store/shopHomePage?vid=${store.storeId}&qrCodeId=${id}`,
  })
  response.writeHead(200, { 'content-type': 'image/png' }).end(png)
}
