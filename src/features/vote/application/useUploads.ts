/*
 * Puts a chosen picture into the application form and shows its progress there until the upload
 * ends. Field, cover and picture list share one path: choose, shrink, check the size, claim a
 * place in the form, send, then write the final address. They differ only in the `Place` that each
 * of them hands to that path. The member can remove a picture meanwhile, so the claim is checked
 * again before the result is written.
 */
import { upload, uploadUrl } from '@/api/oss/common'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { choosePictures, shrinkPhoto } from '@/utils/pictures'
import { dataOf, sayNothing } from '@/utils/request'
import { UPLOADED, type FormField } from './fields'
import { noCover, type ApplicationForm, type Tile } from './form'

export const MAX_PICTURES = 5
const MAX_BYTES = 5_120_000
/** Time limit of an upload. One that never ends would block the submit. */
const PICTURE_MS = 180_000

/** The place of a picture in the form during its upload. */
interface Place {
  write(change: Partial<Tile>): void
  isHeld(): boolean
  drop(): void
}

export function useUploads(form: ApplicationForm) {
  const page = usePage()

  async function fileUpload(mostBytes: number, begin: (tile: Tile) => Place | undefined) {
    const [chosen] = await choosePictures(1, ['album'])
    const file = chosen && (await page.wait(shrinkPhoto(chosen)).catch(sayNothing))
    if (!file) return
    if (file.size > mostBytes) return toast('上传图片不能超过5M')
    const place = begin({ img: file.path, progress: 0 })
    if (!place) return
    let isRunning = true
    // Progress stops at 98, so even a reported 100 does not look finished before the address is
    // known. The flag keeps a late report from overwriting `UPLOADED`.
    const onProgress = (percent: number) => isRunning && place.write({ progress: Math.min(98, percent) })
    const target = { serverUrl: uploadUrl({ source: 'sharePost', bucket: 'school' }), timeout: PICTURE_MS }
    const uploaded = await dataOf(upload(file, target, onProgress)).catch(sayNothing)
    isRunning = false
    if (page.closed || !place.isHeld()) return
    if (!uploaded?.url) {
      place.drop()
      return toast('上传失败，请重新上传')
    }
    place.write({ img: uploaded.url, progress: UPLOADED })
  }

  const emptyField = (field: FormField) => void Object.assign(field, { applicationContent: '', progress: 0 })
  const removeCover = () => void (form.coverImg = noCover())
  const removePicture = (tile: Tile) => void (form.signImgList = form.signImgList.filter((one) => one !== tile))

  return {
    emptyField,
    removeCover,
    removePicture,
    setVideo: (video: ApplicationForm['signVideo']) => void (form.signVideo = video),

    fillField: (field: FormField) =>
      fileUpload(Infinity, (tile) => {
        const write = ({ img = field.applicationContent, progress }: Partial<Tile>) =>
          Object.assign(field, { applicationContent: img, progress })
        write(tile)
        // The field object stays when its picture goes, so the claim rests on the local path: once
        // the content differs from it, the upload's result is discarded.
        return { write, isHeld: () => field.applicationContent === tile.img, drop: () => emptyField(field) }
      }),

    addCover: () =>
      fileUpload(MAX_BYTES, (tile) => {
        form.coverImg = tile
        // Read the tile back: on a reactive form this gives the proxy. Writing to the plain `tile`
        // would not update the page, and `isHeld` would compare two different objects.
        const own = form.coverImg
        return { write: (change) => Object.assign(own, change), isHeld: () => form.coverImg === own, drop: removeCover }
      }),

    addPicture: () =>
      fileUpload(MAX_BYTES, (tile) => {
        if (form.signImgList.length >= MAX_PICTURES) return undefined
        // `push` returns the new length: for a third picture it is 3, so the tile is read back at
        // index 2.
        const own = form.signImgList[form.signImgList.push({ ...tile, url: '' }) - 1]
        return {
          write: (change) => Object.assign(own, change),
          isHeld: () => form.signImgList.includes(own),
          drop: () => removePicture(own),
        }
      }),
  }
}
