/*
 * Defines the form data of a work and converts it in both directions: from the backend's detail
 * into a draft for editing, and from a draft into the body of a release. Posts and videos share
 * one shape, and `type` decides which fields are read, required and sent. Pictures, their paths
 * and their sizes are separate lists in the backend's format that belong together by position, so
 * both conversions must keep the order. The checks here only read a draft and leave showing
 * messages to the caller.
 */
import type { VideoGoods, WorkDetail, WorkRelease } from '@/api/video/front/video'
import { memberStorage } from '@/platform/storage'
import { firstMessage } from '@/utils/checks'
import type { Uploaded } from '@/utils/pictures'
import type { Id } from '@/utils/types'
import { workType } from '../wall'

/** Storage key of the draft's goods. The page for choosing goods starts with them. */
export const SEL_GOODS = memberStorage('selGoods')

export interface Draft {
  type: number
  videoName: string
  introduction: string
  content: string
  labelId?: Id
  labelName?: string
  /**
   * Required and sent for a video only; a post neither checks nor sends it.
   */
  video?: Uploaded
  /** The pictures of a post, or the single cover of a video. */
  images: Uploaded[]
  selStoreInfo?: { storeId: Id; storeName: string }
  selGoods: VideoGoods[]
}

export const newDraft = (type: number): Draft => ({
  type,
  videoName: '',
  introduction: '',
  content: '',
  images: [],
  selGoods: [],
})

/**
 * Missing or unreadable sizes become 0 instead of NaN, and text such as '640' becomes 640.
 */
const sizeOf = (picture?: { width?: Id | null; height?: Id | null } | null) => ({
  width: Number(picture?.width) || 0,
  height: Number(picture?.height) || 0,
})

function sizesIn(imageInfo?: string | null): Uploaded[] {
  try {
    // The text 'null' parses without an error, so `??` turns it into an empty list. Broken JSON
    // ends in the catch with the same result, and the work can still be edited.
    return JSON.parse(imageInfo || '[]') ?? []
  } catch {
    return []
  }
}

/**
 * Both parts are needed: the address to show the file, the path to send it back on release. With
 * one missing, the file counts as not uploaded.
 */
const stored = (url?: string | null, path?: string | null) => (url && path ? { url, path } : undefined)

export function draftOf(type: number, detail: WorkDetail): Draft {
  // With 'a.jpg,b.jpg', the second address below gets the path 'b.jpg' and the second entry of the
  // sizes. A later picture without an entry gets 0 by 0.
  const [paths, sizes] = [(detail.videoImage ?? '').split(','), sizesIn(detail.imageInfo)]
  const cover = stored(detail.videoThemeImageUrl, detail.videoThemeImage)
  // The post itself has the size of its first picture.
  const pictures = (detail.videoImageUrl ?? []).map((url, at) => ({
    url,
    path: paths[at],
    ...sizeOf(sizes[at] ?? (at ? null : detail)),
  }))
  return {
    type,
    videoName: detail.videoName ?? '',
    introduction: detail.introduction ?? '',
    content: detail.videoContent ?? '',
    labelId: detail.labelId ?? undefined,
    labelName: detail.labelName ?? undefined,
    video: stored(detail.videoPathUrl, detail.videoPath),
    images: type === workType.POST ? pictures : cover ? [{ ...cover, ...sizeOf(detail) }] : [],
    selStoreInfo: detail.storeId ? { storeId: detail.storeId, storeName: detail.storeName ?? '' } : undefined,
    selGoods: detail.goodsList ?? [],
  }
}

/** Returns the message for the first missing part of a draft, if any. */
export const lackOf = ({ type, videoName, video, images, introduction, content, labelId }: Draft) =>
  firstMessage(
    !videoName.trim() && '请输入标题',
    ...(type === workType.VIDEO
      ? [
          !video && '请上传短视频',
          !images.length && '请上传封面图片',
          !introduction && '请输入视频简介',
          !labelId && '请选择视频标签',
        ]
      : [
          !images.length && '请选择上传图片',
          !introduction && '请输入图文简介',
          !content && '请输入正文内容',
          !labelId && '请选择图文标签',
        ]),
  )

/** Whether the release button looks enabled. A title of only spaces is accepted here and refused on tap. */
export const isFilledIn = (draft: Draft) => !!draft.videoName && !lackOf({ ...draft, videoName: '-' })

export const holdsAnything = ({ videoName, images, introduction, content, selGoods, labelId }: Draft) =>
  !!(videoName || images.length || introduction || content || selGoods.length || labelId)

/**
 * Two pictures a and b of 800×600 and 400×300 give the paths 'a,b', both sizes as JSON in the same
 * order, and 800×600 for the post itself. Without a picture, width and height are 0. An unset
 * label or shop is sent as an empty string.
 */
export function workRelease({ type, videoName, introduction, images, ...draft }: Draft): WorkRelease {
  const media =
    type === workType.VIDEO
      ? { videoPath: draft.video?.path, videoThemeImage: images[0]?.path }
      : {
          content: draft.content,
          videoImage: images.map(({ path }) => path).join(),
          imageInfo: JSON.stringify(images.map(sizeOf)),
        }
  return {
    ...{ type, videoName, introduction, ...sizeOf(images[0]), ...media },
    labelId: draft.labelId ?? '',
    goodsIds: draft.selGoods.map(({ goodsId }) => goodsId).join(),
    storeId: draft.selStoreInfo?.storeId ?? '',
  }
}

/**
 * 2 chosen with a limit of 5 reads 已选商品：2/5. A limit of 0 or less counts as none and is left out
 * of the text.
 */
export function goodsText(count: number, limit: number) {
  if (count) return `已选商品：${count}${limit > 0 ? `/${limit}` : ''}`
  return limit > 0 ? `请选择,最多选择${limit}件商品(选填)` : '请选择商品'
}
