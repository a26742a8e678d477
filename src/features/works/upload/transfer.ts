/*
 * Sends one video file to the object storage in parts. `transfer` first gets credentials from the
 * backend, then hands the file to the storage client, which reports progress and checkpoints
 * through the attempt's callback. Errors go on to the caller, which asks `isForgotten` whether to
 * drop the checkpoint.
 */
import { appSettings } from '@/config/settings'
import { session } from '@/store/session'
import { newKey, regionOf, type Checkpoint } from './rules'

const PART_BYTES = 2 * 1024 * 1024
const REQUEST_MS = 60_000

interface OssCredential {
  accessKeyId: string
  accessKeySecret: string
  securityToken: string
  bucket: string
  region?: string | null
}

export interface Attempt {
  file: File
  checkpoint?: Checkpoint
  isCurrent(): boolean
  onProgress(fraction: number, checkpoint?: Checkpoint): void
}

async function getCredential(): Promise<OssCredential> {
  const { ossTokenUrls, apiUrl } = appSettings
  const { token } = session
  const envType = new URLSearchParams(location.search).get('envType')
  const base = ossTokenUrls[envType === 'dev' || envType === 'uat' ? envType : 'prod'] || apiUrl
  const timeLimit = new AbortController()
  // The limit also covers reading the body. An abort after the answer has arrived has no effect.
  setTimeout(() => timeLimit.abort(), REQUEST_MS)
  const response = await fetch(`${base}v3/school/common/getSecurityToken`, {
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    cache: 'no-store',
    signal: timeLimit.signal,
  })
  const answer = response.ok && (await response.json())
  // A failed HTTP status leaves `answer` false, so it ends in this error just like an answer
  // without data.
  if (answer?.state !== 200 || !answer.data) throw new Error('no credentials')
  return answer.data
}

/** Uploads the file with new credentials and returns its address. */
export async function transfer({ file, checkpoint, isCurrent, onProgress }: Attempt) {
  const [{ default: Client }, credential] = await Promise.all([import('ali-oss'), getCredential()])
  // The video may have been deleted while the credentials were loading. Then nothing is sent, and
  // the caller gets no address.
  if (!isCurrent()) return undefined

  const { accessKeyId, accessKeySecret, securityToken: stsToken, bucket } = credential
  const region = regionOf(credential.region, appSettings)
  // Without a storage domain, `host` is falsy, and both the upload and the returned address use
  // the page's own origin.
  const host = appSettings.ossDomain && `${region}.${appSettings.ossDomain}`
  const options = {
    ...{ accessKeyId, accessKeySecret, stsToken, bucket, region, secure: true, timeout: REQUEST_MS, retryMax: 3 },
    ...(host ? { endpoint: host } : { endpoint: location.origin, cname: true }),
  }
  // A resumed upload must keep the key that it started with.
  const key = checkpoint?.name ?? newKey(file.name)
  // The list of parts is copied, so parts that the client adds do not change the caller's
  // checkpoint. The file is put back because the saved checkpoint has none.
  await new Client(options).multipartUpload(key, file, {
    partSize: PART_BYTES,
    parallel: 3,
    timeout: REQUEST_MS,
    checkpoint: checkpoint && { ...checkpoint, doneParts: [...checkpoint.doneParts], file },
    progress: onProgress,
  })
  // Each section of the key is encoded separately, which keeps the slashes between them.
  return `${host ? `https://${bucket}.${host}` : location.origin}/${key.split('/').map(encodeURIComponent).join('/')}`
}

/** Whether the storage no longer knows the upload, so that its checkpoint is useless. */
export const isForgotten = (failure: unknown) => {
  // `Object` turns a thrown null or undefined into an empty object, which can be destructured.
  const { name, code } = Object(failure)
  return name === 'abort' || code === 'NoSuchUpload' || code === 'InvalidPart'
}
