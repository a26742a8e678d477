/*
 * Builds, checks and converts the member's application form, without reading the storage or
 * calling the backend. `buildForm` merges a campaign with earlier input, which `userApplicationOf`
 * or `renewedForm` first brings into the shape it needs. The three findings each return the first
 * error in their part of the form, and `signBodyOf` turns the form into the submit request. It
 * checks nothing itself, so the findings have to come first. None of these functions changes the
 * form it gets.
 */
import type { VoteActivityDetail, VoteField, VoteReward } from '@/api/school/front/voteActivity'
import type { ApplicationSignBody, FiledApplication } from '@/api/school/front/voteApplication'
import type { Query } from '@/platform/page'
import { firstMessage } from '@/utils/checks'
import { CHOICE, choicesOf, fieldFinding, IMAGE, UPLOADED, type FormField } from './fields'

export interface Tile {
  /** Address of the picture, or of the local file during the upload. */
  img: string
  /**
   * Any value other than `UPLOADED` counts as an upload that is still running.
   */
  progress: number
}

type FormAward = VoteReward & { rewardContent: string }

/** A campaign's application form with the member's input. The three steps share it through the storage. */
export interface ApplicationForm extends VoteActivityDetail {
  fieldList: FormField[]
  rewardList: FormAward[]
  signImgList: (Tile & { url: string })[]
  signVideo: '' | { img: string; name?: string }
  coverImg: Tile
  /** Time of the first submit. */
  sentAt?: number
  /** If a submitted application is edited: the hash of its submitted contents. */
  filed?: string
}

/**
 * An empty cover counts as uploaded, so `worksFinding` reports it as missing and not as uploading.
 * Each call makes a new object, so forms do not share their cover.
 */
export const noCover = (): Tile => ({ img: '', progress: UPLOADED })
export const asksForWorks = (form: VoteActivityDetail) => !!(form.videoRequirement || form.imgRequirement)
export const isMainAward = ({ rewardType }: VoteReward) => rewardType === 1
/**
 * A missing `voteNum` becomes NaN, which is not above 0, so without votes only a main award needs
 * a nomination.
 */
export const needsNomination = (award: VoteReward) => isMainAward(award) || Number(award.voteNum) > 0
/**
 * The same id may be a number in one place and a string in another, so 7 and '7' must match.
 */
const isSame = (a: unknown, b: unknown) => String(a) === String(b)

/** Converts a submitted application into the data types of the form. */
export function userApplicationOf({
  activityVO,
  rewardList,
  signImgList,
  signVideo,
  coverImg,
  ...rest
}: FiledApplication) {
  const uploaded = (img?: string | null) => ({ img: img ?? '', progress: UPLOADED })
  // The spreads build up each award: an empty nomination, the campaign's award, then the submitted
  // entry with its `rewardContent`. The campaign's id is set last, because `buildForm` matches by
  // it and the entry may carry another one. The cover is taken over only together with a video.
  return {
    ...rest,
    rewardList: (activityVO?.rewardList ?? []).map((award) => ({
      rewardContent: '',
      ...award,
      ...rewardList?.find(({ rewardId }) => isSame(rewardId, award.id)),
      id: award.id,
    })),
    signImgList: signImgList?.map((one) =>
      typeof one === 'string' ? { ...uploaded(one), url: '' } : { ...uploaded(one.img), url: one.url ?? '' },
    ),
    signVideo: signVideo ? uploaded(signVideo) : undefined,
    coverImg: signVideo ? uploaded(coverImg) : undefined,
  }
}

/** The input for a new form, taken from a submitted application or from an older form. */
type Answers = Pick<ReturnType<typeof userApplicationOf>, 'fieldList' | 'rewardList'> &
  Partial<Pick<ApplicationForm, 'signImgList' | 'signVideo' | 'coverImg'>>

/**
 * Takes fields and awards from the campaign and only fills them, so input for a field that no
 * longer exists is dropped and a new field starts empty. The pictures, the video and the cover are
 * taken from `filed` as they are, not copied.
 */
export function buildForm(detail: VoteActivityDetail, filed?: Answers): ApplicationForm {
  function fieldOf(field: VoteField): FormField {
    const entry = filed?.fieldList?.find(({ fieldId }) => isSame(fieldId, field.id))
    // An empty content falls back to `applicationText`. `renewedForm` empties that text, so an
    // input the member cleared stays cleared.
    const answer = entry?.applicationContent || entry?.applicationText || ''
    return {
      ...field,
      applicationContent: answer,
      applicationText: answer,
      ...(field.fieldType === CHOICE && { select: choicesOf(field) }),
      ...(field.fieldType === IMAGE && { progress: answer ? UPLOADED : 0 }),
    }
  }

  function awardOf(award: VoteReward): FormAward {
    const entry = filed?.rewardList.find(({ id }) => isSame(id, award.id))
    return { ...award, rewardContent: entry?.rewardContent ?? '', ...(entry && { voteNum: entry.voteNum }) }
  }

  // Earlier pictures switch `imgRequirement` on, because `signBodyOf` would otherwise leave them
  // out if the campaign asks for no works.
  return {
    ...detail,
    fieldList: (detail.fieldList ?? []).map(fieldOf),
    rewardList: (detail.rewardList ?? []).map(awardOf),
    imgRequirement: filed?.signImgList?.length ? true : detail.imgRequirement,
    signImgList: filed?.signImgList ?? [],
    signVideo: filed?.signVideo ?? '',
    coverImg: filed?.coverImg ?? noCover(),
  }
}

/** Returns the campaign's current form, filled with the earlier input. */
export const renewedForm = (detail: VoteActivityDetail, form: ApplicationForm) =>
  buildForm(detail, {
    ...form,
    fieldList: form.fieldList.map(({ id, ...field }) => ({ ...field, fieldId: id, applicationText: '' })),
  })

/** Removes unfinished uploads from a form before it is stored. They end with the page and would block the submit. */
export const withFinishedUploads = (form: ApplicationForm): ApplicationForm => ({
  ...form,
  fieldList: form.fieldList.map((field) =>
    field.fieldType === IMAGE && field.progress !== UPLOADED
      ? { ...field, applicationContent: '', progress: 0 }
      : field,
  ),
  signImgList: form.signImgList.filter(({ progress }) => progress === UPLOADED),
  coverImg: form.coverImg.progress === UPLOADED ? form.coverImg : noCover(),
})

export const fieldsFinding = (form: ApplicationForm) => firstMessage(...form.fieldList.map(fieldFinding))

export const awardsFinding = (form: ApplicationForm) =>
  firstMessage(
    ...form.rewardList.map((award) => needsNomination(award) && !award.rewardContent && `${award.rewardName}不能为空`),
  )

/**
 * Missing parts come before running uploads: with a cover at 5 and no video, the message asks for
 * the video. A picture's link is optional and is checked only if it is filled in.
 */
export const worksFinding = ({ videoRequirement, imgRequirement, coverImg, signVideo, signImgList }: ApplicationForm) =>
  firstMessage(
    ...(videoRequirement
      ? [
          !coverImg.img && '请上传视频封面',
          !signVideo && '请上传视频',
          coverImg.progress !== UPLOADED && '视频封面正在上传中',
        ]
      : []),
    !!imgRequirement && !signImgList.length && '请上传图片',
    ...signImgList.flatMap(({ progress, url }, at) => [
      progress !== UPLOADED && `第${at + 1}张图片正在上传中`,
      url && !url.trim().startsWith('http') && `第${at + 1}张图片的链接不规范，请输入http开头的网址`,
    ]),
  )

/** Returns only the path of a picture on a ".com" or ".co" host, as the backend stores it. */
export const cutAddress = (address: string) => address.replace(/^(https?:)?\/\/[^/?#]+\.com?(?=\/)/i, '')

/** Returns the input of the field with this `fieldRemark`. */
export const answerTo = ({ fieldList }: ApplicationForm, remark: string) =>
  fieldList.find((field) => field.fieldRemark === remark)?.applicationContent

export function signBodyOf(
  form: ApplicationForm,
  { activityId, applicationId, submitType }: Query & { activityId: string },
): ApplicationSignBody {
  // Falsy if the campaign asks for no video or none was given; the cover is then sent empty too.
  const video = form.videoRequirement && form.signVideo
  // Keys behind a condition are absent, not empty, if it fails. Awards without a nomination are
  // left out, while cleared fields are sent as ''.
  return {
    activityId,
    fieldList: form.fieldList.map((field) => ({
      activityId: field.activityId,
      applicationContent: field.fieldType === IMAGE ? cutAddress(field.applicationContent) : field.applicationContent,
      fieldContent: field.fieldContent,
      fieldRemark: field.fieldRemark,
      fieldId: field.fieldId ?? field.id,
      fieldName: field.fieldName,
      fieldProperty: field.fieldProperty,
      fieldType: field.fieldType,
      showType: field.showType,
    })),
    rewardList: form.rewardList
      .filter((award) => award.rewardContent)
      .map(({ id, rewardId, activityId, rewardContent, rewardName, rewardType }) => ({
        activityId,
        rewardContent,
        rewardId: rewardId ?? id,
        rewardName,
        rewardType,
      })),
    subjectName: answerTo(form, 'subjectName'),
    subjectDesc: answerTo(form, 'subjectDesc'),
    ...(asksForWorks(form) && {
      signImgList: form.signImgList.map(({ img, url }) => ({ img: cutAddress(img), url })),
      signVideo: video ? video.img : '',
      coverImg: video ? cutAddress(form.coverImg.img) : '',
    }),
    ...(applicationId && { applicationId }),
    ...(submitType && { submitType }),
  }
}

/**
 * Flags that are set become `true`, and unset ones are left out of the query.
 */
export const stepAddress = (step: 1 | 2 | 3, { activityId, view, edit, applicationId, submitType }: Query) => ({
  path: `/vote/application/step-${step}` as const,
  query: {
    activityId,
    ...(view && { view: true }),
    ...(edit && { edit: true }),
    ...(applicationId && { applicationId }),
    ...(submitType && { submitType }),
  },
})
