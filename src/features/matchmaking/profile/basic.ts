import type { BasicFields, LyProfile } from '@/api/zozorazor/records'
import { memberStorage } from '@/platform/storage'
import { isBlank, isCardNumber } from '@/utils/checks'
import { memberNote } from '@/utils/memberNotes'
import type { Id } from '@/utils/types'
import { isLongIdNumber, profileState } from '../shared/texts'

const TO_CORRECT = [profileState.REJECTED, profileState.ALSO_REJECTED, profileState.RETURNED]

export const basicFormOf = (profile: LyProfile) => ({
  avatar: profile.avatarUrl || profile.avatar || '',
  gender: Number(profile.gender) || 0,
  realNameMask: profile.realNameMask ?? '',
  idcardNo: profile.idcardNo ?? '',
  idcardFrontUrl: profile.idcardFrontUrl ?? '',
  idcardBackUrl: profile.idcardBackUrl ?? '',
  height: String(profile.height || ''),
  weight: String(profile.weight || ''),
  bodyType: Number(profile.bodyType) || 1,
  education: Number(profile.education) || 0,
  job: profile.job ?? '',
  singlePromise: Number(profile.singlePromise) || 0,
})
export type BasicForm = ReturnType<typeof basicFormOf>

export const needsResubmit = ({ profileStatus, supplementRequired }: LyProfile) =>
  Number(supplementRequired) === 1 || TO_CORRECT.includes(Number(profileStatus))
export const isEditable = (profile: LyProfile) => !Number(profile.profileStatus) || needsResubmit(profile)

/** Returns the age in full years by the birth date in the ID number, else the stored age. */
export function ageOf(idNumber: string, storedAge?: number | null, now = new Date()) {
  const number = idNumber.trim()
  const [year, month, day] = [number.slice(6, 10), number.slice(10, 12), number.slice(12, 14)].map(Number)
  const isDate = isLongIdNumber(number) && year > 1900 && month >= 1 && month <= 12 && day >= 1 && day <= 31
  const isBeforeBirthday = (now.getMonth() + 1) * 100 + now.getDate() < month * 100 + day
  const age = now.getFullYear() - year - Number(isBeforeBirthday)
  if (isDate && age >= 1 && age <= 119) return age
  return Number(storedAge) > 0 ? Number(storedAge) : null
}

const isPositive = (value: string | number) => Number.isFinite(Number(value)) && Number(value) > 0

const CHECKS: [isSound: (form: BasicForm) => boolean, message: string][] = [
  [(form) => !isBlank(form.avatar), '请上传头像'],
  [(form) => !isBlank(form.realNameMask), '请填写真实姓名'],
  [(form) => !isBlank(form.job), '请填写职业'],
  [(form) => isCardNumber(form.idcardNo.trim()), '请输入正确的身份证号'],
  [(form) => !!form.idcardFrontUrl, '请上传身份证正面'],
  [(form) => !!form.idcardBackUrl, '请上传身份证反面'],
  [(form) => [1, 2].includes(form.gender), '请选择性别'],
  [(form) => isPositive(form.height), '请填写身高'],
  [(form) => isPositive(form.weight), '请填写体重'],
  [(form) => [1, 2, 3, 4].includes(form.bodyType), '请选择体型'],
  [(form) => isPositive(form.education), '请选择学历'],
  [(form) => form.singlePromise === 1, '请勾选单身承诺'],
]

export const basicMessage = (form: BasicForm) => CHECKS.find(([isSound]) => !isSound(form))?.[1]

export const basicBody = (form: BasicForm, storedAge?: number | null): BasicFields => ({
  ...form,
  idcardNo: form.idcardNo.trim(),
  height: Number(form.height),
  weight: Number(form.weight),
  age: ageOf(form.idcardNo, storedAge),
})

// Name, ID number and ID photos must not stay on the phone after a logout.
const PENDING = 'ly_profile_basic'
memberStorage(`${PENDING}*`)

/**
 * Fields that step 1 has submitted, kept until they are saved, also through a restart. Step 1 does not wait for its
 * save: if opened again it shows these fields, and step 2 sends them along.
 */
const pendingProfileBasic = () => memberNote<{ userId: string; payload: BasicFields; refused?: boolean }>(PENDING)

export const setPendingBasic = (userId: Id | undefined, payload: BasicFields) =>
  pendingProfileBasic().set({ userId: String(userId ?? ''), payload })

/**
 * Returns the pending fields. If they belong to another matchmaking account, deletes them instead. A new account may
 * have no `userId` yet, so a missing one counts as the same account.
 */
export function getPendingBasic(userId: Id | undefined) {
  const pending = pendingProfileBasic()
  const owner = pending.get()?.userId
  if (owner && userId && owner !== String(userId)) pending.set(undefined)
  return pending.get()?.payload ?? null
}

/** Marks the pending fields as refused. Step 2 then leaves them out, since the backend would refuse its save, too. */
export function refusePendingBasic(userId: Id | undefined) {
  const payload = getPendingBasic(userId)
  if (payload) pendingProfileBasic().set({ userId: String(userId ?? ''), payload, refused: true })
}

export const basicToSend = (profile: LyProfile) =>
  isEditable(profile) && !pendingProfileBasic().get()?.refused ? getPendingBasic(profile.userId) : null

export function clearPendingBasic(userId: Id | undefined) {
  if (getPendingBasic(userId)) pendingProfileBasic().set(undefined)
}
